// The registry of the present scene: its components register themselves by type, and any code finds them by their
// type, a base or an interface. A component class that nobody registered is looked for in the scenes; one that
// implements ISceneComponent isn't. S::di<T>() is the short form of the look-up.
//
// It empties itself when a scene load starts and then knows nobody until the old scene is gone.
#pragma once

#include "core/registry/ISceneComponent.h"
#include "core/registry/Singleton.h"
#include "engine/base/OrderedMap.h"

namespace game {

class SceneComponentProvider : public Singleton<SceneComponentProvider> {
public:
    std::vector<Ref<Scriptlet>> presetObjects; // registered from the beginning

    // The last one counts.
    template<class T> static void registerComponent(std::type_identity_t<Ref<T>> component) {
        if (isAllowedToDoIt())
            instance()->cache_[&Type::of<T>()] = {component.template as<Object>(), component.get()};
    }

    // Throws if there are several and nobody registered one.
    template<class T> static Ref<T> getComponent() {
        void* (*as)(Object&) = [](Object& object) -> void* { return dynamic_cast<T*>(&object); };
        std::vector<Ref<Scriptlet>> (*inScenes)() = nullptr;
        if constexpr (std::derived_from<T, Scriptlet> && !std::derived_from<T, ISceneComponent>)
            inScenes = [] {
                auto found = Scenes::findAll<T>();
                return std::vector<Ref<Scriptlet>>(found.begin(), found.end());
            };
        const Entry* found = find(Type::of<T>(), as, inScenes);
        return found ? Ref<T>(static_cast<T*>(found->target), *found->object) : Ref<T>();
    }

    // Not while a scene load empties it, nor when the program quits.
    static bool isAllowedToDoIt();

    void onCreate() override;

    static void describe(Describe<SceneComponentProvider>& d);

private:
    struct Entry {
        Ref<Object> object;
        void* target = nullptr; // as a pointer to its type
    };

    void onSceneLoadStarted();
    void onSceneUnloaded() { isDestroying_ = false; }
    // `as` gives the target for an object, or null; null when there is none.
    static const Entry* find(const Type& type, void* (*as)(Object&),
                             std::vector<Ref<Scriptlet>> (*inScenes)());
    static Ref<Scriptlet> only(const Type& type, const std::vector<Ref<Scriptlet>>& found);

    OrderedMap<const Type*, Entry> cache_;
    bool isDestroying_ = false;
};

class S {
public:
    template<class T> static Ref<T> di() { return SceneComponentProvider::getComponent<T>(); }
};

}
