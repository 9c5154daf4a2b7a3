// A component of which there is one: instance() finds it in the loaded scenes or creates it on a node of its own.
// The latest one that was created counts. It ends with its scene unless an Immortal keeps its node; once the
// program quits, nothing new is created. New classes join the registry instead (ComponentProvider, SceneComponentProvider).
//
//   class Cheats : public Singleton<Cheats> { … };       a subclass with its own onCreate calls the base's
#pragma once

#include "core/game.h"
#include "engine/Engine.h"
#include "engine/scene/Scenes.h"

namespace game {

template<class T> class Singleton : public Scriptlet {
public:
    static Ref<T> instance() {
        if (!instance_) instance_ = Scenes::find<T>();
        if (!instance_ && !Engine::isQuitting())
            instance_ = SceneNode::create("(singleton) " + Type::of<T>().fullName())->template add<T>();
        return instance_;
    }

    void onCreate() override { instance_ = static_cast<T*>(this); }

private:
    static inline Ref<T> instance_;
};

}
