/*
 * Tries each place with its right and upper neighbour, so a pair within the places is tested once
 * and not again from the other side. A swap is kept when it would match something or is a valid
 * combo; any() stops at the first one kept.
 */
#include "level/matching/SwapSearch.h"

#include "level/blocks/bonus/BaseShuffleComboFactoryController.h"
#include "level/board/GridShuffleOperations.h"

namespace game {

std::vector<ShuffleDescription> SwapSearch::find(bool onlyOne) const {
    std::vector<ShuffleDescription> swaps;
    for (auto& source : places_)
        for (IntVector2 step : {IntVector2{1, 0}, IntVector2{0, 1}}) {
            auto target = sector_.getCellPositionForced(sector_.toLocal(*source) + step);
            if (!target || !GridShuffleOperations::isShuffleAvailable(*source, *target)) continue;
            // The figures describe the board after the swap. Source and target are exchanged in
            // the chain, so that it names where the blocks stand before it.
            ShuffleDescription swap{source, target, {}, false};
            for (auto& figure : matches_.findBlockChainsOfSwap(sector_, *source, *target))
                for (auto& position : figure.cellPositions)
                    swap.shuffleChain.push_back(position == source   ? target
                                                : position == target ? source
                                                                     : position);
            bool isCombo = BaseShuffleComboFactoryController::validateCombo(*source, *target);
            if (swap.shuffleChain.empty() && !isCombo) continue;
            swap.isCombo = isCombo && source->block()->blockModel->isSecondLevelItem() &&
                           target->block()->blockModel->isSecondLevelItem();
            swaps.push_back(std::move(swap));
            if (onlyOne) return swaps;
        }
    return swaps;
}

}
