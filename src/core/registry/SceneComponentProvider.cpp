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

void SceneComponentProvider::refuse(const Type& type, size_t count) {
    throw Error("SceneComponentProvider unable to provide " + type.fullName() + ": we have " +
                std::to_string(count) + " objects");
}

}
