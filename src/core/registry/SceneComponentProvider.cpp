/*
 * Keeps a map from types to components and answers look-ups from it while that is allowed. A
 * look-up tries the exact type, then the registered objects by cast, then the loaded scenes, and
 * stores what it found under the type asked for. The start of a scene load empties a filled map
 * and shuts the look-ups off; the unloading of a scene opens them again.
 */
#include "core/registry/SceneComponentProvider.h"

#include "core/registry/SceneManagerExtended.h"

namespace game {

DESCRIBE(SceneComponentProvider) {
    d.base<Scriptlet>().space("Olvex.Core.Singleton");
    d.field("presetObjects", &SceneComponentProvider::presetObjects);
}

void SceneComponentProvider::onCreate() {
    Singleton::onCreate();
    node()->setParent(nullptr);
    node()->keepAcrossScenes();
    // The cast to void* gives the start of the whole object, which getComponent can cast back to
    // the exact type.
    for (auto& preset : presetObjects)
        if (preset) cache_[&Type::of(*preset)] = {preset, dynamic_cast<void*>(preset.get())};
    SceneManagerExtended::sceneLoadStarted.add({this, &SceneComponentProvider::onSceneLoadStarted});
    Scenes::unloaded.add({this, &SceneComponentProvider::onSceneUnloaded});
}

bool SceneComponentProvider::isAllowedToDoIt() {
    if (Engine::isQuitting()) return false;
    auto provider = instance();
    // After a load that failed the old scene goes on.
    return provider && (!provider->isDestroying_ || SceneManagerExtended::latestLoad().failed());
}

void SceneComponentProvider::onSceneLoadStarted() {
    if (cache_.empty()) return;
    isDestroying_ = true;
    cache_.clear();
}

const SceneComponentProvider::Entry* SceneComponentProvider::find(const Type& type, void* (*as)(Object&),
                                                                  std::vector<Ref<Scriptlet>> (*inScenes)()) {
    if (!isAllowedToDoIt()) return nullptr;
    auto& cache = instance()->cache_;
    auto exact = cache.find(&type);
    if (exact != cache.end() && exact->second.object) return &exact->second;
    Entry found;
    // The first registered object that fits wins, so the map's order matters when several share a
    // base.
    for (auto& [registered, entry] : cache)
        if (found.target = entry.object ? as(*entry.object) : nullptr; found.target) {
            found.object = entry.object;
            break;
        }
    if (!found.object && inScenes)
        if (auto component = only(type, inScenes())) found = {component, as(*component)};
    return found.object ? &(cache[&type] = found) : nullptr;
}

// Among several, just one must be of the exact type: a T beside an object of its subclass gives
// the T, two of subclasses throw.
Ref<Scriptlet> SceneComponentProvider::only(const Type& type, const std::vector<Ref<Scriptlet>>& found) {
    if (found.size() < 2) return found.empty() ? nullptr : found[0];
    auto isExact = [&](const Ref<Scriptlet>& one) { return &Type::of(*one) == &type; };
    if (std::ranges::count_if(found, isExact) != 1)
        throw Error("SceneComponentProvider unable to provide " + type.fullName() + ": we have " +
                    std::to_string(found.size()) + " objects");
    return *std::ranges::find_if(found, isExact);
}

}
