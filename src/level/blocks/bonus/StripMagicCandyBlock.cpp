/*
 * Works out which positions a line or cross blast reaches and announces the blast to BonusEffects.
 * addStrip sorts positions into waves by their distance from the centre, and lineOf reads way and
 * width from the model. A cross uses addStrip twice on the same waves and raises one event for
 * each of its lines.
 */
#include "level/blocks/bonus/StripMagicCandyBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(StripMagicCandyBlock) {
    d.base<MagicCandyBlock>().tag(elementType, "stripBlock, hlineBlock, vlineBlock");
}
DESCRIBE(CrossBlock) { d.base<MagicCandyBlock>().tag(elementType, "crossBlock"); }

namespace {

// Wave after wave, both ways at once.
void addStrip(std::vector<CellPositions>& waves, const CellPosition& centre, int width, bool isVertical) {
    for (auto& position :
         InGameGrid::live()->currentSector().getCellPositionInStrip(centre, width, isVertical)) {
        IntVector2 way = IntVector2(*position) - IntVector2(centre);
        // Only the distance along the strip counts: in a horizontal strip around (4, 4), the
        // position (6, 5) goes into wave 2 whatever its row. In a wide strip those right beside
        // the centre make up wave 0.
        size_t distance = size_t(std::abs(isVertical ? way.y : way.x));
        if (position == &centre || !position->hasCell()) continue;
        // The list only grows, so a short second strip doesn't cut off waves of the first. Gaps
        // without ground can leave a wave empty.
        waves.resize(std::max(waves.size(), distance + 1));
        // Wide strips of a cross overlap near the centre; a position stays in the wave it got
        // first and is not hit twice.
        if (std::ranges::none_of(waves, [&](auto& wave) { return std::ranges::count(wave, position) > 0; }))
            waves[distance].push_back(position);
    }
}

// Coloured lines have no numbers of their own: their type says the way.
Line lineOf(const BlockModel& model, const Ref<CellPosition>& centre) {
    // These return before the cast below, which is valid only for a StripBlockModel.
    if (model.type == "hlineBlock" || model.type == "vlineBlock")
        return {centre, model.type == "vlineBlock", 1};
    auto& strip = static_cast<const StripBlockModel&>(model);
    return {centre, strip.isVertical, strip.stripeWidth};
}

}

std::vector<CellPositions> StripMagicCandyBlock::getAffectedCellPositions(const CellPosition& centre) const {
    // The line's own position stays empty here, since only its way and width are used.
    Line line = lineOf(*blockModel, {});
    std::vector<CellPositions> waves;
    addStrip(waves, centre, line.width, line.isVertical);
    return waves;
}

void StripMagicCandyBlock::applyDelayedDamageEffects() {
    S::di<BonusEffects>()->lineBlastStarted.raise(lineOf(*blockModel, cellPosition));
}

std::vector<CellPositions> CrossBlock::getAffectedCellPositions(const CellPosition& centre) const {
    auto& model = static_cast<const CrossBlockModel&>(*blockModel);
    std::vector<CellPositions> waves;
    // The vertical strip goes first, so its distances win where both strips cover a position.
    addStrip(waves, centre, model.verticalStripWidth, true);
    addStrip(waves, centre, model.horizontalStripWidth, false);
    return waves;
}

void CrossBlock::applyDelayedDamageEffects() {
    auto& model = static_cast<const CrossBlockModel&>(*blockModel);
    auto effects = S::di<BonusEffects>();
    effects->lineBlastStarted.raise({cellPosition, true, model.verticalStripWidth});
    effects->lineBlastStarted.raise({cellPosition, false, model.horizontalStripWidth});
}

}
