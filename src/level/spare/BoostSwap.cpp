/*
 * Collects two different cells by touch, then swaps their blocks, at once or after confirm() if
 * asksFirst is set. Touching the first cell again cancels.
 */
#include "level/spare/BoostSwap.h"

namespace game {

DESCRIBE(BoostSwap) {
    d.base<LocalBoost>();
    d.field("asksFirst", &BoostSwap::asksFirst);
}

CellPositions BoostSwap::getTargetCellPositions(CellPosition& from) const {
    return from.block() && from.block()->dynamic() && !from.isLock() ? CellPositions{&from} : CellPositions();
}

void BoostSwap::onDeactivate() {
    first_ = second_ = nullptr;
    LocalBoost::onDeactivate();
}

void BoostSwap::onTouchUp(CellPosition& position) {
    // With a pair chosen, further touches are ignored until it is confirmed or the boost
    // deactivated.
    if (second_ || getTargetCellPositions(position).empty()) return;
    if (first_ == &position) return breakSelf();
    (first_ ? second_ : first_) = &position;
    if (!second_) return;
    chosen.raise(first_, second_);
    if (!asksFirst) confirm();
}

void BoostSwap::confirm() {
    if (!second_) return;
    // Copies, since deactivating the boost during the calls below would clear both fields.
    auto first = first_, second = second_;
    usedOn.raise({first, second});
    session()->grid()->shuffleBlocks(*first, *second, boostUsingDuration());
    onUsing();
    onActionComplete();
}

}
