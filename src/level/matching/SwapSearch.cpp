#include "level/matching/SwapSearch.h"

#include "level/blocks/combos/BaseShuffleComboFactoryController.h"
#include "level/session/grid/GridShuffleOperations.h"

namespace game {

SwapSearch::SwapSearch(const InGameGrid& grid) : sector_(grid.currentSector()), width_(sector_.width() + 4) {
    colours_.resize(size_t(width_ * (sector_.height() + 4)));
    for (auto& position : sector_.allCellPositionList())
        if (position->block() && !position->IsLock()) colour(*position) = position->block()->linkBit();
}

int& SwapSearch::colour(IntVector2 place) const {
    return colours_[size_t(place.x - sector_.minCol() + 2 + (place.y - sector_.minRow() + 2) * width_)];
}

std::vector<Ref<CellPosition>> SwapSearch::lineThrough(IntVector2 place) const {
    std::vector<Ref<CellPosition>> found;
    int own = colour(place);
    if (!own) return found;
    for (IntVector2 step : {IntVector2{1, 0}, IntVector2{0, 1}}) {
        IntVector2 from = place, to = place;
        while (colour(from - step) & own) from = from - step;
        while (colour(to + step) & own) to = to + step;
        if (to.x - from.x + to.y - from.y < 2) continue;
        for (IntVector2 at = from; at <= to; at = at + step)
            if (at != place) found.push_back(sector_.GetCellPositionForced(sector_.ToLocal(at)));
    }
    if (!found.empty()) found.push_back(sector_.GetCellPositionForced(sector_.ToLocal(place)));
    return found;
}

std::vector<ShuffleDescription> SwapSearch::find(bool onlyOne) const {
    std::vector<ShuffleDescription> swaps;
    for (auto& position : sector_.allCellPositionList()) {
        for (IntVector2 step : {IntVector2{1, 0}, IntVector2{0, 1}}) {
            auto other = sector_.GetCellPositionForced(sector_.ToLocal(*position) + step);
            if (!other || !GridShuffleOperations::IsShuffleAvailable(*position, *other)) continue;
            ShuffleDescription swap{position, other, {}, false};
            swap.IsCombo = position->block()->blockModel->IsSecondLevelItem() &&
                           other->block()->blockModel->IsSecondLevelItem();
            std::swap(colour(*position), colour(*other));
            swap.ShuffleChain = lineThrough(*position);
            auto second = lineThrough(*other);
            std::swap(colour(*position), colour(*other));
            swap.ShuffleChain.insert(swap.ShuffleChain.end(), second.begin(), second.end());
            if (swap.ShuffleChain.empty() &&
                !BaseShuffleComboFactoryController::ValidateCombo(*position, *other))
                continue;
            swaps.push_back(std::move(swap));
            if (onlyOne) return swaps;
        }
    }
    return swaps;
}

}
