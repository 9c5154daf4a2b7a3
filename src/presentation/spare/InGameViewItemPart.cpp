/*
 * Chooses which pieces of an area's edge and ground are active around one block. setView()
 * compares the block with its neighbours, lets show() handle the borders and corners of
 * AreaBorders, and then sets ground quarters and half sides to fit the outer corners. A subclass
 * can redefine what belongs to the area through fillMapCondition().
 */
#include "presentation/spare/InGameViewItemPart.h"

namespace game {

DESCRIBE(InGameViewItemPart) {
    using T = InGameViewItemPart;
    d.base<Scriptlet>();
    d.field("Borders", &T::halfBorders);
    d.field("bgSprites", &T::bgSprites);
    d.field("bgCorners", &T::bgCorners);
    d.field("InnerCorners", &T::innerCorners);
    d.field("OuterCorners", &T::outerCorners);
}

bool InGameViewItemPart::fillMapCondition(const Block& one, const Block& own) const {
    return one.blockModel->view == own.blockModel->view;
}

void InGameViewItemPart::setView(const Block& block) {
    // One matching block anywhere in the cell's stack is enough.
    auto isSame = [&](const CellPosition& near) {
        return std::ranges::any_of(near.blockStack(),
                                   [&](auto& one) { return fillMapCondition(*one, block); });
    };
    // Has to run before the loop below, which reads which outer corners are active.
    show(*block.cellPosition, isSame);

    auto near = neighbours(*block.cellPosition);
    // A missing neighbour, as at the edge of the board, counts as open.
    auto isOpen = [&](size_t direction) { return !near[direction] || !isSame(*near[direction]); };
    constexpr size_t top = 1, right = 3, bottom = 5, left = 7;
    constexpr size_t sides[] = {left, top, right, bottom};
    constexpr size_t corners[] = {3, 0, 1, 2}; // of outerCorners, from the lower left clockwise
    // The remainder closes the ring: after the last side, i + 1 = 4 means corner 0 again.
    auto isRound = [&](size_t i) { return outerCorners.at(corners[i % 4])->isActive(); };
    for (size_t i = 0; i < 4; ++i) {
        bgCorners.at(i)->setActive(isRound(i));
        bgSprites.at(i)->setActive(!isRound(i));
        // Each half gives way to the corner at its own end. For the top, i = 1: half 2 yields to
        // the upper left corner and half 3 to the upper right one.
        halfBorders.at(2 * i)->setActive(isOpen(sides[i]) && !isRound(i));
        halfBorders.at(2 * i + 1)->setActive(isOpen(sides[i]) && !isRound(i + 1));
    }
}

}
