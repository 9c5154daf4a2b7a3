/*
 * Keeps one blackout for all callers and makes the next when the kept Ref is empty. That is tested
 * at each call, because the blackout destroys its own node.
 */
#include "quests/commands/RectangleBlackOutCreator.h"

#include "core/log/DebugConsole.h"
#include "quests/commands/BelowPopups.h"

namespace game {

Ref<RectangleBlackOutController> RectangleBlackOutCreator::createBlackOut() {
    if (blackOutController_) return blackOutController_;
    auto node = makeBelowPopups("story/RectangleBlackOut", "Failed to load RectangleBlackOut blueprint");
    if (!node) return {};
    blackOutController_ = node->get<RectangleBlackOutController>();
    // The Ref stays empty then, so the next call tries again.
    if (!blackOutController_)
        DebugConsole::log("Loaded RectangleBlackOut doesnt have BlackOut controller", LogType::Error);
    return blackOutController_;
}

}
