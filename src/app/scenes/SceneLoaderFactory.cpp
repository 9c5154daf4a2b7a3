/*
 * Puts a loading screen under the popup parent, hands it to the callback at once and listens to
 * its destroyed event to take it away. The base class makes a fresh copy of the blueprint and
 * destroys its node; the preloaded kind uses the blueprint itself and only deactivates it, so it
 * can serve again.
 */
#include "app/scenes/SceneLoaderFactory.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(SceneLoaderFactory) {
    d.base<Scriptlet>();
    d.field("sceneLoaderBlueprint", &SceneLoaderFactory::sceneLoaderBlueprint);
}
DESCRIBE(PreloadedLoaderSceneLoaderFactory) { d.base<SceneLoaderFactory>(); }

Ref<SceneNode> SceneLoaderFactory::parent() {
    auto provider = D::i<IPopupParentProvider>();
    return provider ? provider->popupParent() : nullptr;
}

Ref<SceneLoader> SceneLoaderFactory::copy(const Ref<SceneLoader>& blueprint) {
    if (!blueprint) {
        DebugConsole::log(Type::of(*this).fullName() + " instantiate of null", LogType::Error);
        return {};
    }
    auto loader = instantiate(blueprint->node(), parent())->get<SceneLoader>();
    loader->destroyed.add({this, &SceneLoaderFactory::onDestroyed});
    return loader;
}

void SceneLoaderFactory::createSceneLoader(const std::string&, Action<Ref<SceneLoader>> callback) {
    callback(copy(sceneLoaderBlueprint));
}

void SceneLoaderFactory::onDestroyed(Ref<SceneLoader> loader) { destroy(loader->node()); }

void PreloadedLoaderSceneLoaderFactory::createSceneLoader(const std::string&,
                                                          Action<Ref<SceneLoader>> callback) {
    auto& loader = sceneLoaderBlueprint;
    if (loader) {
        loader->node()->setParent(parent());
        loader->node()->setActive(true);
        // Names the virtual method of the base, so the call lands in the override below, which
        // keeps the node.
        loader->destroyed.add({this, &SceneLoaderFactory::onDestroyed});
    }
    callback(loader);
}

void PreloadedLoaderSceneLoaderFactory::onDestroyed(Ref<SceneLoader> loader) {
    // The same loader comes back at the next change; without this, each change would add the
    // handler once more.
    loader->destroyed.remove({this, &SceneLoaderFactory::onDestroyed});
    loader->node()->setActive(false);
}

}
