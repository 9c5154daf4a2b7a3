/*
 * Loads the black-out blueprint on first demand, hangs it under the popup parent and keeps its
 * controller for later calls.
 */
#include "story/quests/commands/RectangleBlackOutCreator.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "engine/assets/Assets.h"
#include "ui/popups/IPopupManager.h"

namespace game {

Ref<RectangleBlackOutController> RectangleBlackOutCreator::createBlackOut() {
    auto popups = D::i<IPopupParentProvider>();
    auto parent = popups ? popups->popupParent() : nullptr;
    // A controller that exists is returned even if there is no popup parent now. With neither, the
    // result is empty and a later call may try again.
    if (blackOutController_ || !parent) return blackOutController_;
    auto blueprint = Assets::load<SceneNode>("story/RectangleBlackOut");
    if (!blueprint) {
        DebugConsole::log("Failed to load RectangleBlackOut blueprint", LogType::Error);
        return {};
    }
    auto node = instantiate(blueprint, parent);
    node->toFirst();
    blackOutController_ = node->get<RectangleBlackOutController>();
    if (!blackOutController_)
        DebugConsole::log("Loaded RectangleBlackOut doesnt have BlackOut controller", LogType::Error);
    return blackOutController_;
}

}
