/*
 * Does two jobs in one pass of act(): the blocks that dueMove() calls for are put down first, then
 * each butterfly that can goes up one row. isAwake() asks the same two questions, so the rule
 * sleeps when there is neither a butterfly nor a due event. What is still to come lives in
 * events_, which build() copies from the level and act() shortens. isFixed() bars both jobs from a
 * place.
 */
#include "level/mechanics/InGameEventsController.h"

#include "level/generation/BlockSetter.h"

namespace game {

DESCRIBE(InGameEventsController) { d.base<GridBuilderExtension>().tag("place", "4"); }

void InGameEventsController::build(const InGameModel& level) {
    RestRule::build(level);
    S::di<AbstractInGameCycleController>()->finishStepEvent.add({this, [this](UserIntervention what) {
                                                                     if (what == UserIntervention::boostUsing)
                                                                         wake();
                                                                 }});
    events_ = level.events;
    butterflies_.follow(this);
    largeThings_.follow(this);
}

bool InGameEventsController::isAwake() const { return !butterflies_.here().empty() || dueMove(); }

// The nearest move from the current step on is chosen, and it is due if it is the current one. A
// later one is drawn forward only if all its events allow it and none of their kinds is on the
// board: at step 5, with events for 7 and 9, the answer is 7 or nothing, but not 9.
std::optional<int> InGameEventsController::dueMove() const {
    int step = S::di<AbstractInGameCycleController>()->currentStep();
    std::optional<int> next;
    for (auto& event : events_)
        if (event.moveNumber >= step) next = std::min(next.value_or(event.moveNumber), event.moveNumber);
    auto hasTime = [&](auto& event) {
        return event.moveNumber == next && (!event.orEarlier || isOnBoard(event.type));
    };
    return next == step || std::ranges::none_of(events_, hasTime) ? next : std::nullopt;
}

bool InGameEventsController::isOnBoard(const std::string& view) const {
    return std::ranges::any_of(grid()->currentSector().allCellPositionList(), [&](auto& position) {
        return std::ranges::any_of(position->blockStack(),
                                   [&](auto& block) { return block->blockModel->view == view; });
    });
}

double InGameEventsController::act() {
    if (auto due = dueMove()) {
        for (auto& event : events_)
            if (event.moveNumber == due) bring(event);
        // Events that bring() turned down go as well; they aren't tried again.
        std::erase_if(events_, [&](auto& event) { return event.moveNumber == due; }); // a boost may follow
    }
    auto butterflies = butterflies_.here();
    // From the top, so that one makes room for the next.
    std::ranges::stable_sort(butterflies, std::greater(),
                             [](auto& one) { return one->cellPosition->globalRow; });
    bool isMoving = false;
    for (auto& butterfly : butterflies) {
        auto from = butterfly->cellPosition;
        auto to = grid()->currentSector().getCellPosition(from->currentSectorLocalCol,
                                                          from->currentSectorLocalRow + 1);
        // A butterfly doesn't rise into another one: the two would only trade places.
        if (!to || !to->hasCell() || isFixed(*to) || (to->block() && to->block().as<ButterflyBlock>()))
            continue;
        startSteplet(rise(from, to));
        isMoving = true;
    }
    return isMoving ? flight : 0;
}

void InGameEventsController::bring(const InGameEventModel& event) {
    auto place = grid()->currentSector().getCellPosition(event.column, event.row);
    if (!place || isFixed(*place)) return;
    auto block = S::di<BlockFactoryController>()->createBlock(grid()->blockBank().getModelByView(event.type));
    if (!block) return;
    BlockSetter{.removeOldBlocks = true, .setOnTop = true, .silentDestroy = true}.setBlocks({block}, *place);
    block->onGenerated();
}

Steplet InGameEventsController::rise(Ref<CellPosition> from, Ref<CellPosition> to) {
    // The locks live in the coroutine's frame, so both places stay locked until the flight is
    // over.
    Lock locks[] = {from->lock(), to->lock()};
    grid()->shuffleBlocks(*from, *to, flight);
    co_yield Seconds{flight};
}

bool InGameEventsController::isFixed(const CellPosition& position) const {
    // Compares addresses: a large thing fixes the place it stands on and those of its part blocks.
    auto stands = [&](const LifeRef<Block>& block) { return block && block->cellPosition == &position; };
    return position.isIgnored || std::ranges::any_of(largeThings_.here(), [&](auto& thing) {
               return stands(thing) ||
                      std::ranges::any_of(thing->compositionBlocks(), stands, &CompositeBlock::Part::block);
           });
}

}
