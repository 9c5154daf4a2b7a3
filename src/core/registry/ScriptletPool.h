// Keeps components of one kind, with their nodes, to use them again in place of making new ones.
//
// Each taking begins a new life of the node, each giving back ends it. The pool neither hides nor moves what was
// given back. Main thread only.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

template<class T> class ScriptletPool {
public:
    using Factory = std::function<Ref<T>()>; // gives the template that is copied when the pool is empty

    explicit ScriptletPool(Factory factory, Ref<SceneNode> parent = {})
        : factoryMethod_(std::move(factory)), parent_(std::move(parent)) {}
    explicit ScriptletPool(Ref<T> blueprint, Ref<SceneNode> parent = {})
        : ScriptletPool([blueprint] { return blueprint; }, std::move(parent)) {}

    Ref<T> getObject() { return getObject(parent_); }
    Ref<T> getObject(Ref<SceneNode> parent) { // keeps its place in the world
        Ref<T> component;
        while (!component && !stack_.empty()) { // those given back may have ended with their scene
            component = std::move(stack_.back());
            stack_.pop_back();
        }
        if (component)
            component->node()->setParent(parent);
        else if (factoryMethod_)
            component = instantiate(factoryMethod_()->node(), parent)->template get<T>();
        if (component) component->node()->beginLife();
        return component;
    }

    void releaseObject(Ref<T> component) {
        component->node()->endLife();
        stack_.push_back(std::move(component));
    }

private:
    std::vector<Ref<T>> stack_;
    Factory factoryMethod_;
    Ref<SceneNode> parent_;
};

}
