/*
 * Finds groups of linked blocks by a flood fill over a flat copy of a sector's link and lock bits.
 * The copy is made again only for another sector or a new change count of the grid. Groups are
 * views into a shared buffer, so they must be used before the next search.
 */
#include "level/matching/GridConnectedComponentFinder.h"

namespace game {

void GridConnectedComponentFinder::tryGetSectorState(const GridSector& sector) {
    // Rests on the count growing whenever blocks or locks change, else the search works on old
    // bits.
    if (lastSector_ == &sector && lastChanges_ == grid_.changes()) return;
    lastSector_ = &sector;
    lastChanges_ = grid_.changes();
    // One empty slot on each side: a width of 12 gives a stride of 14. As border slots have no
    // link bits, search() can step to neighbours without a range check.
    stride_ = sector.width() + 2;
    slots_.assign(size_t(stride_ * (sector.height() + 2)), {});
    for (auto& position : sector.allCellPositionList()) {
        Slot& slot = slotOf(*position);
        slot.position = position.get();
        if (position->isLock() || !position->block()) continue;
        slot.linkBits = position->block()->linkBit();
        slot.lockBits = position->lockBit();
    }
    // A pass finds each slot at most once, so the buffer never has to grow and groups that point
    // into it stay valid.
    found_.reserve(slots_.size());
    stack_.reserve(slots_.size());
}

GridConnectedComponentFinder::Slot& GridConnectedComponentFinder::slotOf(const CellPosition& position) {
    IntVector2 place = lastSector_->toLocal(position);
    return slots_[size_t(place.x + 1 + (place.y + 1) * stride_)];
}

void GridConnectedComponentFinder::search(Slot& start) {
    struct Way {
        int step, side, opposite;
    };
    const Way ways[] = {{stride_, Cell::up, Cell::down},
                        {1, Cell::right, Cell::left},
                        {-stride_, Cell::down, Cell::up},
                        {-1, Cell::left, Cell::right}};
    start.visit = visit_;
    stack_.push_back(&start);
    while (!stack_.empty()) {
        Slot& slot = *stack_.back();
        stack_.pop_back();
        found_.push_back(slot.position);
        for (auto& [step, side, opposite] : ways) {
            Slot& next = (&slot)[step];
            // Compares with the neighbour, not with the start: bits 1, 3 and 2 in a row form one
            // group though the ends share none. A lock on either side parts the two.
            if (next.visit == visit_ || !(next.linkBits & slot.linkBits) || (slot.lockBits & side) ||
                (next.lockBits & opposite))
                continue;
            // Marked when pushed, so that no slot gets on the stack twice.
            next.visit = visit_;
            stack_.push_back(&next);
        }
    }
}

GridConnectedComponentFinder::Component GridConnectedComponentFinder::getBlockConnectedComponent(
    const GridSector& sector, const CellPosition& position, const CellPosition* partner) {
    tryGetSectorState(sector);
    found_.clear();
    ++visit_;
    Slot& start = slotOf(position);
    // Tries the swap on the copy by exchanging link bits only, as walls stay with their places.
    // The second exchange below must undo it, because the copy is kept for later searches.
    if (partner) std::swap(start.linkBits, slotOf(*partner).linkBits);
    if (start.linkBits) search(start);
    if (partner) std::swap(start.linkBits, slotOf(*partner).linkBits);
    return found_.size() < minBlocksInConnectedComponent ? Component() : Component(found_);
}

std::vector<GridConnectedComponentFinder::Component> GridConnectedComponentFinder::
    getAllBlockConnectedComponents(const GridSector& sector) {
    tryGetSectorState(sector);
    found_.clear();
    ++visit_;
    std::vector<Component> components;
    for (int column = 1; column <= sector.width(); ++column)
        for (int row = 1; row <= sector.height(); ++row) {
            Slot& start = slots_[size_t(column + row * stride_)];
            if (!start.linkBits || start.visit == visit_) continue;
            // Groups lie one after another in the buffer, so the growth since here is the size of
            // this one.
            size_t first = found_.size();
            search(start);
            if (found_.size() - first >= minBlocksInConnectedComponent)
                components.emplace_back(found_.data() + first, found_.size() - first);
        }
    return components;
}

}
