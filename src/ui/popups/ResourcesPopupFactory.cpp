/*
 * Loads a template below Popups/, waits out the rest of the delay and makes a popup of it under
 * the given parent. The caller hears of it through one callback, whether or not a popup came of
 * it. How the template is loaded can be replaced in loadAsset, as long as its last value is the
 * template.
 */
#include "ui/popups/ResourcesPopupFactory.h"

#include "core/log/DebugConsole.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(AbstractPopupFactory) { d.base<Scriptlet>(); }
DESCRIBE(ResourcesPopupFactory) { d.base<AbstractPopupFactory>(); }

bool ResourcesPopupFactory::isPopupExist(const std::string& name) const {
    // Loads the template itself to find out.
    return bool(Assets::load<SceneNode>("Popups/" + name));
}

Steplet ResourcesPopupFactory::loadAsset(std::string name) {
    AssetLoad load = Assets::loadAsync("Popups/" + name);
    co_yield load;
    auto blueprint = load.result<SceneNode>();
    co_yield blueprint;
}

Steplet ResourcesPopupFactory::createPopup(std::string name, Ref<SceneNode> parent, Created created,
                                           double delay) {
    std::string scene = Scenes::activeName();
    // The delay runs alongside the loading: with 0.5 seconds of delay and 0.2 of loading, 0.3 are
    // left to wait.
    double readyAt = Time::real() + delay;
    Steplet loading = loadAsset(name);
    co_yield loading;
    if (double rest = readyAt - Time::real(); rest > 0) co_yield RealSeconds{rest};
    Ref<Popup> popup;
    try {
        // The scene may have changed during the waits; a popup meant for the old one must not turn
        // up in the new one.
        if (Scenes::activeName() != scene)
            throw Error(Text::format("startLevel != currentLevel, startLevel = {0} currentLevel = {1}", scene,
                                     Scenes::activeName()));
        popup = build(name, loading.current(), parent);
    } catch (const std::exception& error) {
        DebugConsole::log(error.what(), LogType::Error);
    }
    // Called with null after a failure too, so that the caller isn't left waiting.
    created(popup);
}

Ref<Popup> ResourcesPopupFactory::build(const std::string& name, const Value& blueprint,
                                        const Ref<SceneNode>& parent) {
    auto source = blueprint.is<Ref<SceneNode>>() ? blueprint.as<Ref<SceneNode>>() : nullptr;
    if (!source) throw Error("can not load popup blueprint " + name);
    // The Popup must sit on the template's top node. Checking before the copy is made leaves no
    // half-made popup in the scene.
    if (!parent || !source->get<Popup>()) throw Error("blueprint or parent is null " + name);
    return instantiate(source, parent)->get<Popup>();
}

}
