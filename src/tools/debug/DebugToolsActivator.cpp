/*
 * Opens the developer panel from an asset link. A panel that exists is just shown; otherwise a
 * copy is made, at once if the asset is loaded, or else after a steplet has loaded it. activate()
 * hangs the copy under a canvas, stores its manager in the static that BaseDebugComponent shares,
 * and has it build its tabs.
 */
#include "tools/debug/DebugToolsActivator.h"

#include "core/ports/Toast.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "tools/debug/DebugToolsManager.h"

namespace game {

DESCRIBE(DebugToolsActivator) {
    d.base<BaseDebugComponent>();
    d.field("link", &DebugToolsActivator::link);
    d.call("ActivateTools", &DebugToolsActivator::activateTools);
}

static void complain(const std::string& text) { Toast::log(text, Toast::LogLevel::Debug, 4); }

void DebugToolsActivator::activateTools() {
    if (link.isEmpty()) return complain("Не проброшен блюпринт. Сорян.");
    if (!link.requiredBundleExists())
        return complain("А где бандл " + link.pathToAsset().assetBundleName + "?");
    if (auto panel = debugToolsManager()) return panel->show();
    if (link.isLoaded()) return activate();
    startSteplet(activateWhenLoaded());
}

Steplet DebugToolsActivator::activateWhenLoaded() {
    co_yield link.loadAssetAsyncSteplet();
    // Another press may have made the panel during the loading, and there must not be two.
    if (!debugToolsManager()) activate();
}

void DebugToolsActivator::activate() {
    auto blueprint = link.asset<SceneNode>();
    if (!blueprint) return complain("Прокинь SceneNode.");
    auto panel = instantiate(blueprint, findParent(blueprint->layer));
    debugToolsManager_ = panel->get<DebugToolsManager>();
    if (auto manager = debugToolsManager()) manager->activateTools();
}

// A canvas on that layer, or the one that is drawn last.
Ref<SceneNode> DebugToolsActivator::findParent(int layer) {
    Ref<SceneNode> found;
    // Lower than the depths in use, so the first canvas with a camera is taken. Of depths 0, 5 and
    // 2, the one with 5 wins, unless a canvas on the layer is met, which ends the search.
    float deepest = -1e30f;
    for (auto& canvas : Scenes::findAll<Canvas>()) {
        auto camera = canvas->shownBy();
        if (!camera) continue;
        if (canvas->node()->layer == layer) return canvas->node();
        if (camera->depth > deepest) {
            deepest = camera->depth;
            found = canvas->node();
        }
    }
    return found;
}

}
