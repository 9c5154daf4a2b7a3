/*
 * Collects the positions that open required goals still need, then spreads from them over
 * neighbours that can exchange blocks until whole parts are covered. It gives up with an empty
 * list as soon as one goal can be served anywhere or has no known place in the last sector. Parts
 * that fill the whole sector give an empty list too.
 */
#include "level/session/PartsInNeed.h"

#include "level/collapse/CollapseSolver.h"

namespace game {

CellPositions PartsInNeed::find(const AbstractInGameCycleController& session) {
    CellPositions found;
    auto& sector = session.grid()->currentSector();
    auto add = [&](const Ref<CellPosition>& position) {
        if (!std::ranges::count(found, position)) found.push_back(position);
    };
    for (auto& goal : session.currentUnexecutedWinConditions()) {
        if (!goal->winConditionModel->required || goal->isDecided()) continue;
        if (mayBeAnywhere(session, *goal)) return {};
        auto places = placesLeft(sector, *goal);
        // While another sector follows, a goal without places here is passed over and the other
        // goals decide.
        if (places.empty() && !session.grid()->hasNextSector()) return {}; // such as points
        std::ranges::for_each(places, add);
    }
    // The list grows inside this loop, so its size is read anew each time. It ends because add
    // drops duplicates.
    for (size_t i = 0; i < found.size(); ++i) {
        // A copy, since add may reallocate the vector and leave a reference into it dangling.
        auto position = found[i];
        for (auto& near : sector.getOrthogonalNeighbourCellPositionsForced(*position))
            if (position->willShuffle(*near)) add(near);
    }
    return found.size() < sector.allCellPositionList().size() ? found : CellPositions();
}

CellPositions PartsInNeed::placesLeft(const GridSector& sector, const WinCondition& goal) {
    if (!goal.isCell()) return goal.servingPositions();
    auto places = sector.allCellPositionList();
    std::erase_if(places, [&](auto& position) { return !goal.isLeftAt(*position); });
    return places;
}

// Colours are everywhere, and what generators still have to bring comes wherever there is room.
bool PartsInNeed::mayBeAnywhere(const AbstractInGameCycleController& session, const WinCondition& goal) {
    if (goal.isCell()) return false;
    auto isHere = [&](auto& position) { return goal.isMatchedTarget(*position); };
    // Generators matter only while targets are short: with 3 remaining and 3 matching positions
    // they are ignored, with 2 positions a block that can be generated makes the goal possible
    // anywhere.
    bool isEnoughHere = std::ranges::count_if(session.grid()->currentSector().allCellPositionList(),
                                              isHere) >= goal.remaining();
    return std::ranges::any_of(goal.targetViews(), [&](auto& view) {
        auto model = session.grid()->blockBank().getModelByView(view);
        return model &&
               (model->isBasicColored() ||
                (!isEnoughHere && session.collapseSolver()->generation().canBlockBeGenerated(*model)));
    });
}

}
