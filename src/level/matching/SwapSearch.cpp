#include "level/matching/SwapSearch.h"

#include "level/blocks/combos/BaseShuffleComboFactoryController.h"
#include "level/session/grid/GridShuffleOperations.h"

namespace game {

std::vector<ShuffleDescription> SwapSearch::find(bool onlyOne) const {
    std::vector<ShuffleDescription> swaps;
    for (auto& source : sector_.allCellPositionList())
        for (IntVector2 step : {IntVector2{1, 0}, IntVector2{0, 1}}) {
            auto target = sector_.GetCellPositionForced(sector_.ToLocal(*source) + step);
            if (!target || !GridShuffleOperations::IsShuffleAvailable(*source, *target)) continue;
            ShuffleDescription swap{source, target, {}, false};
            for (auto& figure : matches_.findBlockChainsOfSwap(sector_, *source, *target))
                for (auto& position : figure.cellPositions)
                    swap.ShuffleChain.push_back(position == source   ? target
                                                : position == target ? source
                                                                     : position);
            bool isCombo = BaseShuffleComboFactoryController::ValidateCombo(*source, *target);
            if (swap.ShuffleChain.empty() && !isCombo) continue;
            swap.IsCombo = isCombo && source->block()->blockModel->IsSecondLevelItem() &&
                           target->block()->blockModel->IsSecondLevelItem();
            swaps.push_back(std::move(swap));
            if (onlyOne) return swaps;
        }
    return swaps;
}

}
