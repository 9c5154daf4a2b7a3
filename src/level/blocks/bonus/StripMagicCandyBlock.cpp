#include "level/blocks/bonus/StripMagicCandyBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(StripMagicCandyBlock) { d.base<MagicCandyBlock>(); }
DESCRIBE(CrossBlock) { d.base<MagicCandyBlock>(); }

namespace {

// Wave after wave, both ways at once.
void addStrip(std::vector<CellPositions>& waves, const CellPosition& centre, int width, bool isVertical) {
    for (auto& position :
         InGameGrid::Live()->currentSector().GetCellPositionInStrip(centre, width, isVertical)) {
        IntVector2 way = IntVector2(*position) - IntVector2(centre);
        size_t distance = size_t(std::abs(isVertical ? way.y : way.x));
        if (position == &centre || !position->HasCell()) continue;
        waves.resize(std::max(waves.size(), distance + 1));
        if (std::ranges::none_of(waves, [&](auto& wave) { return std::ranges::count(wave, position) > 0; }))
            waves[distance].push_back(position);
    }
}

}

std::vector<CellPositions> StripMagicCandyBlock::GetAffectedCellPositions(const CellPosition& centre) const {
    auto& model = static_cast<const StripBlockModel&>(*blockModel);
    std::vector<CellPositions> waves;
    addStrip(waves, centre, model.StripeWidth, model.IsVertical);
    return waves;
}

void StripMagicCandyBlock::ApplyDelayedDamageEffects() {
    auto& model = static_cast<const StripBlockModel&>(*blockModel);
    S::DI<BonusEffects>()->LineBlastStarted.raise({cellPosition, model.IsVertical, model.StripeWidth});
}

std::vector<CellPositions> CrossBlock::GetAffectedCellPositions(const CellPosition& centre) const {
    auto& model = static_cast<const CrossBlockModel&>(*blockModel);
    std::vector<CellPositions> waves;
    addStrip(waves, centre, model.VerticalStripWidth, true);
    addStrip(waves, centre, model.HorizontalStripWidth, false);
    return waves;
}

void CrossBlock::ApplyDelayedDamageEffects() {
    auto& model = static_cast<const CrossBlockModel&>(*blockModel);
    auto effects = S::DI<BonusEffects>();
    effects->LineBlastStarted.raise({cellPosition, true, model.VerticalStripWidth});
    effects->LineBlastStarted.raise({cellPosition, false, model.HorizontalStripWidth});
}

}
