// A node of the scene: a place in the world with a name, components and children.
//
// Look-ups take a component class, base or interface; a missing one gives an absent Ref. They go through the own
// node first, then depth first in child order, and find components that have not been created yet, and disabled
// ones. Child order is drawing order in the UI, and the order of all walks.
#pragma once

#include "engine/base/Affine.h"
#include "engine/scene/Scriptlet.h"

namespace engine {

enum class Keep { World, Local }; // which of its values a node keeps under a new parent
enum class Inactive { Skip, Include };
enum class Receiver { Optional, Required };

class SceneNode final : public Object {
public:
    // Active, on layer 0, at local zero. Without a parent: a root of the active scene.
    static Ref<SceneNode> create(std::string name, Ref<SceneNode> parent = {});

    std::string name;
    std::string tag;
    int layer = 0;
    static int layerNamed(std::string_view name); // -1: no such layer

    bool isActive() const { return active_; }
    bool isActiveInTree() const { return activeInTree_; }
    void setActive(bool active);

    Ref<SceneNode> parent() const { return parent_; }
    Ref<SceneNode> root() const;
    int childCount() const { return int(children_.size()); }
    Ref<SceneNode> child(int index) const;
    Ref<SceneNode> child(std::string_view name) const;
    Ref<SceneNode> at(std::string_view path) const; // "Panel/Next"; ".." is the parent
    void setParent(Ref<SceneNode> parent, Keep keep = Keep::World);
    int siblingIndex() const;
    void setSiblingIndex(int index); // the index after the move
    void toFirst() { setSiblingIndex(0); }
    void toLast() { setSiblingIndex(std::numeric_limits<int>::max()); }

    Vec3 localPosition() const { return position_; }
    Quat localRotation() const { return rotation_; }
    Vec3 localEuler() const { return rotation_.euler(); }
    Vec3 localScale() const { return scale_; }
    void setLocalPosition(Vec3 position);
    void setLocalRotation(Quat rotation);
    void setLocalEuler(Vec3 degrees) { setLocalRotation(Quat::fromEuler(degrees)); }
    void setLocalScale(Vec3 scale);

    Vec3 position() const { return world().origin; }
    Quat rotation() const;
    Vec3 euler() const { return rotation().euler(); }
    Vec3 scale() const; // of the world; can't be set
    void setPosition(Vec3 position);
    void setRotation(Quat rotation);
    void setEuler(Vec3 degrees) { setRotation(Quat::fromEuler(degrees)); }
    const Affine& world() const;              // where its own space lies
    unsigned moves() const { return moves_; } // changes whenever the node may have moved in the world

    Vec3 toWorld(Vec3 point) const { return world().point(point); }
    Vec3 toLocal(Vec3 point) const { return world().inverse().point(point); }
    Vec3 directionToWorld(Vec3 direction) const { return rotation() * direction; }
    Vec3 directionToLocal(Vec3 direction) const { return rotation().inverse() * direction; }
    void translate(Vec3 inOwnAxes) { setPosition(position() + directionToWorld(inOwnAxes)); }
    void rotate(Vec3 degrees) { setLocalRotation(rotation_ * Quat::fromEuler(degrees)); }
    void lookAt(Vec3 point) { setRotation(Quat::looking(point - position())); }

    template<class T> Ref<T> add() {
        Scriptlet* part = add(Type::of<T>());
        return part ? componentAs<T>(part) : nullptr;
    }
    // Null when the node can't take it, as a second graphic. Throws when the type is no component that can be made.
    Scriptlet* add(const Type& type);
    template<class T> Ref<T> get() const;
    template<class T> std::vector<Ref<T>> getAll() const;
    template<class T> Ref<T> inChildren(Inactive inactive = Inactive::Skip) const;
    template<class T> std::vector<Ref<T>> allInChildren(Inactive inactive = Inactive::Skip) const;
    template<class T> Ref<T> inParents() const; // starts at the own node

    // Calls the described operation on every component that has it, if the node is active. Gives how many did.
    int send(std::string_view operation, const Value& argument = {}, Receiver receiver = Receiver::Optional);
    int broadcast(std::string_view operation, const Value& argument = {},
                  Receiver receiver = Receiver::Optional);

    // For pools: taken, given back. They cover the node, its components and descendants, but no pooled ones inside.
    void beginLife();
    void endLife();

    // For the engine's own walks, which change nothing on their way.
    const std::vector<Scriptlet*>& parts() const { return parts_; }
    const std::vector<SceneNode*>& children() const { return children_; }

    void keepAcrossScenes(); // for roots only
    bool isBlueprint() const { return isBlueprint_; }

    static void describe(Describe<SceneNode>& d);

private:
    friend class World;
    friend class Scriptlet;
    friend class TreeCopy;

    template<class T, class Visit>
    bool visit(Inactive inactive, const Visit& found) const; // until found() is true
    void collectLife(std::vector<Object*>& objects);         // what lives and dies with this node in a pool
    void touch();
    std::vector<SceneNode*>& siblings() const;

    SceneNode* parent_ = nullptr;
    std::vector<SceneNode*> children_;
    std::vector<Scriptlet*> parts_;
    Vec3 position_, scale_{1, 1, 1};
    Quat rotation_;
    mutable Affine world_;
    SceneNode* copy_ = nullptr; // while a tree is copied: the copy of this one
    unsigned moves_ = 1;
    mutable bool isWorldKnown_ = false; // false in a node: false in all below it
    bool active_ = true;
    bool activeInTree_ = false;
    bool isBlueprint_ = false;
    bool isPooled_ = false;
    bool isKept_ = false;
    bool isEnding_ = false;
};

// Copies a blueprint or a live node as the last child of the parent: all described fields and the present state of
// the engine's components. References into the copied tree point into the copy. In an active parent the creation
// and enable hooks run inside the call; an inactive copy waits, so that the caller can set values first.
Ref<SceneNode> instantiate(Ref<SceneNode> source, Ref<SceneNode> parent = {}, Keep keep = Keep::Local);
Ref<SceneNode> instantiateAt(Ref<SceneNode> source, Vec3 position, Quat rotation = {},
                             Ref<SceneNode> parent = {});

// Takes effect in the next removal pass (after so many seconds of game time); until then the object is alive in
// every respect. destroyNow does it inside the call, and is legal from the object's own hooks. Absent: nothing.
void destroy(Ref<Object> nodeOrComponent, double afterSeconds = 0);
void destroyNow(Ref<Object> nodeOrComponent);

template<class T> Ref<T> SceneNode::get() const {
    for (Scriptlet* part : parts_)
        if (T* found = componentAs<T>(part)) return {found, *part};
    return {};
}

template<class T> std::vector<Ref<T>> SceneNode::getAll() const {
    std::vector<Ref<T>> all;
    for (Scriptlet* part : parts_)
        if (T* found = componentAs<T>(part)) all.push_back({found, *part});
    return all;
}

template<class T, class Visit> bool SceneNode::visit(Inactive inactive, const Visit& found) const {
    if (inactive == Inactive::Skip && !(isBlueprint_ ? active_ : activeInTree_)) return false;
    for (Scriptlet* part : parts_)
        if (T* match = componentAs<T>(part); match && found(Ref<T>(match, *part))) return true;
    return std::any_of(children_.begin(), children_.end(),
                       [&](SceneNode* child) { return child->visit<T>(inactive, found); });
}

template<class T> Ref<T> SceneNode::inChildren(Inactive inactive) const {
    Ref<T> first;
    visit<T>(inactive, [&](Ref<T> found) {
        first = std::move(found);
        return true;
    });
    return first;
}

template<class T> std::vector<Ref<T>> SceneNode::allInChildren(Inactive inactive) const {
    std::vector<Ref<T>> all;
    visit<T>(inactive, [&](Ref<T> found) {
        all.push_back(std::move(found));
        return false;
    });
    return all;
}

template<class T> Ref<T> SceneNode::inParents() const {
    for (const SceneNode* node = this; node; node = node->parent_)
        if (auto found = node->get<T>()) return found;
    return {};
}

}
