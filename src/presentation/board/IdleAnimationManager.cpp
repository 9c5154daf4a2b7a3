/*
 * Wakes up at random intervals and, if the session waits for the player and nothing is happening,
 * plays one of three idle triggers on a block of the current sector.
 */
#include "presentation/board/IdleAnimationManager.h"

#include "engine/scene/Time.h"
#include "presentation/board/BlockView.h"

namespace game {

DESCRIBE(IdleAnimationManager) {
    d.base<Scriptlet>();
    d.field("shortestBreak", &IdleAnimationManager::shortestBreak);
    d.field("longestBreak", &IdleAnimationManager::longestBreak);
}

void IdleAnimationManager::onFrame() {
    if (Time::now() < next_) return;
    // Set before the checks, so a moment when the board is busy is skipped and not made up for
    // later.
    next_ = Time::now() + double(chance_.range(shortestBreak, longestBreak));
    auto session = node()->get<FMInGameCycleController>();
    if (!session->isUserInterventionAwaiting() || session->isSomethingHappening()) return;
    static constexpr const char* ways[] = {"idle1", "idle2", "idle3"};
    auto block = choose();
    if (auto view = block ? block->view.as<BlockView>() : nullptr) view->play(ways[chance_.range(0, 3)]);
}

Ref<Block> IdleAnimationManager::choose() {
    std::vector<Ref<Block>> blocks;
    // A second level item goes in ten times: one among thirty other blocks is drawn in 10 of 40
    // cases.
    for (auto& position : InGameGrid::live()->currentSector().allCellPositionList())
        if (auto block = position->block(); block && block->dynamic())
            blocks.insert(blocks.end(), block->blockModel->isSecondLevelItem() ? 10 : 1, block);
    return blocks.empty() ? nullptr : blocks[size_t(chance_.range(0, int(blocks.size())))];
}

}
