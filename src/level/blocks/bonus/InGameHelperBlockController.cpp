/*
 * Builds rockets, gets a position for each from HelperTargets and starts their flight.
 * createHelperBlock launches a group one after another from a steplet, sendRocket a single one
 * without delay. Once the rockets exist, both ask isWaitingNeeded, which parks them in waiting_
 * when the current sector has no unlocked position. The grid's unlock event then only raises a
 * flag, and onLateFrame hands the parked ones to sendWaiting, which takes targets from a list made
 * when the wait began instead of aiming anew.
 */
#include "level/blocks/bonus/InGameHelperBlockController.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/blocks/bonus/HelperTargets.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/board/BlockFactoryController.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(InGameHelperBlockController) {
    d.base<GridBuilderExtension>().tag("place", "7");
    d.field("helpersNumber", &InGameHelperBlockController::helpersNumber);
    d.field("startDelayForHelpersInSeconds", &InGameHelperBlockController::startDelayForHelpersInSeconds);
    d.field("helperOffset", &InGameHelperBlockController::helperOffset);
    d.field("helperZRotation", &InGameHelperBlockController::helperZRotation);
}

void InGameHelperBlockController::build(const InGameModel&) {
    grid()->allCellPositionsUnlockedEvent.add({this, [this] { isBoardFree_ = true; }});
    auto session = S::di<AbstractInGameCycleController>();
    session->currentGameResultChangeEventHandler.add({this, [this](GameResult, GameResult result) {
                                                          if (result == GameResult::win) destroyHelpers();
                                                      }});
}

// Who skips the show of a won level sees no more of them.
void InGameHelperBlockController::destroyHelpers() {
    // A steplet still counting down its delay would otherwise go on to start a rocket that is
    // destroyed here.
    stopAllSteplets();
    waiting_.clear();
    // The list is emptied before the first rocket dies, so whatever a death sets off finds no old
    // entries in it.
    for (auto& helper : std::exchange(helpers_, {}))
        if (helper) helper->destroySelf(true);
}

LifeRef<HelperBlock> InGameHelperBlockController::createHelper(const std::string& view,
                                                               const Ref<CellPosition>& from) {
    auto model = std::make_shared<HelperBlockModel>();
    model->type = "helperBlock";
    model->view = view;
    model->dynamic = model->damageByPass = true;
    model->minBlockInMatch3 = 3;
    model->lifeCount = 1;
    LifeRef<HelperBlock> helper = S::di<BlockFactoryController>()->createBlock(model).as<HelperBlock>();
    helper->startCellPos = from;
    helper->node()->setPosition(from->node()->position());
    // References to rockets that are gone test false; dropping them at each creation keeps the
    // list from growing.
    std::erase_if(helpers_, [](auto& one) { return !one; });
    return helpers_.emplace_back(helper);
}

void InGameHelperBlockController::createHelperBlock(const std::string& helperBlockView,
                                                    const Ref<CellPosition>& cellPosition) {
    Helpers helpers;
    // Offsets, rotations and delays are read with at(), which throws on a missing entry, so each
    // list needs at least helpersNumber of them.
    for (size_t i = 0; i < size_t(helpersNumber); ++i) {
        auto& helper = helpers.emplace_back(createHelper(helperBlockView, cellPosition));
        helper->node()->setPosition(cellPosition->node()->position() + helperOffset.at(i));
        helper->node()->setLocalEuler({0, 0, helperZRotation.at(i)});
    }
    if (!isWaitingNeeded(helpers))
        startSteplet(chooseCellPositionAndStartEffect(std::move(helpers), cellPosition));
}

void InGameHelperBlockController::sendRocket(const Ref<CellPosition>& from,
                                             std::shared_ptr<const BlockModel> load) {
    auto helper = createHelper("", from);
    helper->load = std::move(load);
    if (!isWaitingNeeded({helper})) start(helper, aim(*helper));
}

Ref<CellPosition> InGameHelperBlockController::aim(HelperBlock& helper) {
    HelperTargets targets(*S::di<AbstractInGameCycleController>());
    auto target = targets.getTargetPosition();
    helper.isStray = targets.isStray();
    return target;
}

Steplet InGameHelperBlockController::chooseCellPositionAndStartEffect(Helpers helpers,
                                                                      Ref<CellPosition> from) {
    // Both locks live in the steplet's frame and so last through the waits, until the final rocket
    // is off.
    Lock stay = from->lock(), work = S::di<BonusEffects>()->startWork();
    // The delays add up from the back: by default the last rocket starts after 0.1 s, the middle
    // one at 0.3 s and the first at 0.7 s.
    for (size_t i = helpers.size(); i-- > 0;) {
        auto target = aim(*helpers[i]);
        co_yield Seconds{startDelayForHelpersInSeconds.at(i)};
        start(helpers[i], target);
    }
}

// One that finds no target is gone.
void InGameHelperBlockController::start(const LifeRef<HelperBlock>& helper, const Ref<CellPosition>& target) {
    if (target)
        startSteplet(helper->startEffect(target));
    else
        helper->destroySelf(true);
}

// More than a question: when it returns true the rockets are queued, and the caller must not start
// them.
bool InGameHelperBlockController::isWaitingNeeded(const Helpers& helpers) {
    auto& sector = grid()->currentSector();
    if (!sector.unlockedCellPositionList().empty()) return false;
    // The first group to wait collects the targets; groups that join later share that list.
    if (waiting_.empty()) {
        delayedTargets_ = sector.allCellPositionList();
        std::erase_if(delayedTargets_, [](auto& position) {
            return !HelperTargets::validateCellPosAsDelayedTarget(*position);
        });
    }
    waiting_.insert(waiting_.end(), helpers.begin(), helpers.end());
    return true;
}

// Not at once: the board also becomes free while the player leaves.
void InGameHelperBlockController::onLateFrame() {
    // The flag is used up even if something has locked again; the rockets then wait for the next
    // unlock event.
    if (std::exchange(isBoardFree_, false) && grid()->isAllCellPositionsUnlocked()) sendWaiting();
}

void InGameHelperBlockController::sendWaiting() {
    // Moving the queue out leaves waiting_ empty, so the next wait collects its targets afresh.
    for (auto& helper : std::exchange(waiting_, {})) {
        auto target = std::ranges::find_if(
            delayedTargets_, [](auto& position) { return HelperTargets::validateCellAsTarget(*position); });
        bool isFound = target != delayedTargets_.end();
        start(helper, isFound ? *target : nullptr);
        // A target serves one rocket: with three waiting and two valid targets, the third gets
        // null and is destroyed. Erasing comes last because it invalidates the iterator.
        if (isFound) delayedTargets_.erase(target);
    }
}

}
