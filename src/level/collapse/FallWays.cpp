/*
 * Finds for each position of a sector which position or generator feeds it. The constructor
 * searches against gravity, lets teleports override what that found, links the ends, breaks
 * circles and only then counts the distance to the end, since each step reads what the one before
 * it left in the ways. Afterwards the ways are only read, and they hold as long as areOf() finds
 * the sector and its ground unchanged.
 */
#include "level/collapse/FallWays.h"

#include "level/board/TeleportInCell.h"

namespace game {

bool FallWays::takesPart(const Ref<CellPosition>& position) {
    return position && position->hasCell() && !position->isIgnored;
}

// Around a corner one of the two ways must be open.
bool FallWays::canSlide(const CellPosition& from, const CellPosition& to) {
    IntVector2 step = IntVector2(to) - IntVector2(from);
    auto* steps = &gravityToDiagonalFallDir[2 * int(from.gravityDir)];
    if (step != steps[0] && step != steps[1]) return false;
    // For a step of (1, -1) `aside` is right, `up` is down, `back` is left and `down` is up. So
    // one way leaves through the right side and enters from above, the other leaves through the
    // bottom and enters from the left.
    int aside = step.x > 0 ? Cell::right : Cell::left, back = step.x > 0 ? Cell::left : Cell::right;
    int up = step.y > 0 ? Cell::up : Cell::down, down = step.y > 0 ? Cell::down : Cell::up;
    bool isAsideClosed = (from.shuffleLockBit & aside) || (to.shuffleLockBit & down);
    bool isUpClosed = (from.shuffleLockBit & up) || (to.shuffleLockBit & back);
    return !isAsideClosed || !isUpClosed;
}

namespace {

// All that decides about ways at a position, as bits.
int ground(const Ref<CellPosition>& position) {
    // Gravity has bits 3 and 4 to itself, and the locked sides start at bit 5, so a change in one
    // can't look like a change in another.
    int sides = position->shuffleLockBit, gravity = int(position->gravityDir);
    return position->hasCell() | position->isIgnored << 1 | bool(position->teleportIn) << 2 | gravity << 3 |
           sides << 5;
}

}

FallWays::FallWays(const InGameGrid& grid, const BlockGeneratorCellStrategy& generation)
    : sectorID_(grid.currentSector().sectorID()), width_(grid.currentSector().width()),
      order_(grid.currentSector().allCellPositionList()),
      ways_(size_t(width_ * grid.currentSector().height())) {
    // The ground is noted before positions are dropped, because areOf() compares it with the whole
    // list of the sector.
    std::ranges::transform(order_, std::back_inserter(ground_), ground);
    std::erase_if(order_, [](auto& position) { return !takesPart(position); });
    for (auto& position : order_) findFeeder(*position, grid, generation);
    // An exit takes from its teleport even if something stands above it.
    for (auto& position : order_)
        if (auto exit = position->teleportIn ? position->teleportIn->outCellPos : nullptr;
            takesPart(exit) && exit->isInActiveSector())
            at(*exit).from = position.get();
    joinEnds();
    openCircles();
    for (auto& position : order_) {
        auto& way = at(*position);
        // In a column of three the lowest gets 0, the next 1 and the top 2. Circles through
        // teleports are still there, so the count needs its limit.
        for (auto* next = way.to; next && way.order < int(order_.size()); next = at(*next).to) ++way.order;
    }
    std::ranges::stable_sort(order_, {}, [&](auto& position) { return at(*position).order; });
}

bool FallWays::areOf(const GridSector& sector) const {
    return sectorID_ == sector.sectorID() &&
           std::ranges::equal(sector.allCellPositionList(), ground_, {}, ground);
}

// at() hands out the same result for writing, so it must only get positions of the sector;
// otherwise the shared empty way would be changed.
const FallWays::Way& FallWays::operator[](const CellPosition& position) const {
    static const Way none;
    int index = position.currentSectorLocalCol + position.currentSectorLocalRow * width_;
    return index >= 0 && index < int(ways_.size()) ? ways_[size_t(index)] : none;
}

void FallWays::findFeeder(const CellPosition& position, const InGameGrid& grid,
                          const BlockGeneratorCellStrategy& generation) {
    auto& sector = grid.currentSector();
    auto generatorOf = [&](const CellPosition& place) {
        return generation.isInActiveSector(place.generator) ? place.generator : LifeRef<BlockGeneratorCell>();
    };
    Way& way = at(position);
    way.generator = generatorOf(position);
    auto last = &position;
    IntVector2 place = sector.toLocal(position);
    for (;;) {
        // `last` stays the position itself, so its own gravity sets the direction for the whole
        // search.
        place = place + gravityToSearchDir[int(last->gravityDir)];
        if (place.x < 0 || place.y < 0 || place.x >= sector.width() || place.y >= sector.height()) return;
        auto next = sector.getCellPositionForced(place);
        if (takesPart(next)) {
            // What enters a teleport comes out elsewhere, and a wall stops the rest; either way
            // the search ends here, with at most a generator found.
            if (!next->teleportIn && !last->blockedByWall(*next)) way.from = next.get();
            return;
        }
        bool isVoid = std::ranges::count(grid.level().voidCells, sector.toGlobal(place));
        bool isHole = !next || !next->hasCell();
        if (isHole && grid.level().disableFlyThroughHoles && !isVoid) return;
        way.crossesVoid |= isVoid;
        if (!isHole && !way.generator) way.generator = generatorOf(*next); // in a tunnel
    }
}

// One that feeds several gives to the one in its own direction first.
void FallWays::joinEnds() {
    for (auto& position : order_) {
        auto* feeder = at(*position).from;
        if (!feeder) continue;
        IntVector2 ahead = IntVector2(*feeder) + gravityToFallDir[int(feeder->gravityDir)];
        auto& to = at(*feeder).to;
        if (!to || ahead == IntVector2(*position)) to = position.get();
    }
}

// Gravity that runs in a circle leads nowhere at one place. Teleports wear out instead.
void FallWays::openCircles() {
    for (auto& position : order_) {
        auto& way = at(*position);
        auto* source = way.from;
        // The limit ends a walk that runs into a circle to which this position doesn't belong.
        for (size_t steps = order_.size(); source && source != position.get() && steps > 0; --steps)
            source = source->teleportIn ? nullptr : at(*source).from;
        if (!source || source != position.get() || source->teleportIn) continue;
        // The feeder may give to another position first, and that link has to stay. Once one link
        // is cut, the rest of the circle no longer comes back to itself.
        auto& to = at(*way.from).to;
        if (to == position.get()) to = nullptr;
        way.from = nullptr;
    }
}

}
