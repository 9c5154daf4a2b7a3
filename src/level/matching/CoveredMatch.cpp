/*
 * Follows the row and the column through a position and counts covered blocks by the colour below
 * the cover. From each line of three or more it returns just the covered positions.
 */
#include "level/matching/CoveredMatch.h"

namespace game {

namespace {

bool isCovered(const CellPosition& position) {
    // Covered means that the outer block has no link bits of its own while the one inside is a
    // basic coloured one.
    auto inner = position.block() ? position.block()->decoratedBlock() : nullptr;
    return inner && !position.block()->linkBit() && inner->blockModel->isBasicColored();
}

int colourOf(const CellPosition& position) {
    if (!position.block()) return 0;
    return (isCovered(position) ? position.block()->decoratedBlock() : position.block())->linkBit();
}

}

CellPositions CoveredMatch::find(const GridSector& sector, const Ref<CellPosition>& position) {
    constexpr size_t shortestLine = 3;
    CellPositions found;
    int colour = colourOf(*position);
    for (IntVector2 way : {IntVector2{1, 0}, IntVector2{0, 1}}) {
        CellPositions line{position};
        for (IntVector2 step : {way, IntVector2{} - way})
            for (auto last = position;;) {
                auto next = sector.getCellPositionForced(sector.toLocal(*last) + step);
                // An empty position has colour 0, which shares no bit with anything, so it ends
                // the line.
                if (!next || !(colourOf(*next) & colour) || !last->willLink(*next)) break;
                line.push_back(last = next);
            }
        // Both directions add to one line: one to the left and one to the right make 3 with the
        // position itself.
        if (line.size() < shortestLine) continue;
        std::ranges::copy_if(line, std::back_inserter(found), [](auto& one) { return isCovered(*one); });
    }
    return found;
}

}
