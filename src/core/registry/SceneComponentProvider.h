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
        if (!isAllowedToDoIt()) return {};
        auto& cache = instance()->cache_;
        const Type& type = Type::of<T>();
        if (auto exact = cache.find(&type); exact != cache.end() && exact->second.object)
            return Ref<T>(static_cast<T*>(exact->second.target), *exact->second.object);
        Ref<T> found;
        for (auto& [registered, entry] : cache)
            if ((found = entry.object.template as<T>())) break;
        if constexpr (std::derived_from<T, Scriptlet> && !std::derived_from<T, ISceneComponent>)
            if (!found) found = inScenes<T>();
        if (found) registerComponent<T>(found);
        return found;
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
    template<class T> static Ref<T> inScenes() {
        auto found = Scenes::findAll<T>();
        if (found.size() < 2) return found.empty() ? nullptr : found[0];
        auto isExact = [](const Ref<T>& one) { return &Type::of(*one) == &Type::of<T>(); };
        if (std::ranges::count_if(found, isExact) != 1) refuse(Type::of<T>(), found.size());
        return *std::ranges::find_if(found, isExact);
    }
    [[noreturn]] static void refuse(const Type& type, size_t count);

    OrderedMap<const Type*, Entry> cache_;
    bool isDestroying_ = false;
};

class S {
public:
    template<class T> static Ref<T> di() { return SceneComponentProvider::getComponent<T>(); }
};

}
