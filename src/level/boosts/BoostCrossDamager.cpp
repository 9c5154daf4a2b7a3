/*
 * Sweeps a column and then a row through the chosen place, damaging cell by cell in time with the
 * picture. onTouchUp() has the use accepted and starts rake(), which locks both lines and runs
 * sweep() once for each. The targets serve to judge and show the choice; the sweeps go over the
 * full lines and test each place anew.
 */
#include "level/boosts/BoostCrossDamager.h"

#include "engine/scene/Time.h"

namespace game {

DESCRIBE(BoostCrossDamager) {
    d.base<LocalBoost>();
    d.field("entering", &BoostCrossDamager::entering);
    d.field("down", &BoostCrossDamager::down);
    d.field("turning", &BoostCrossDamager::turning);
    d.field("across", &BoostCrossDamager::across);
    d.field("leaving", &BoostCrossDamager::leaving);
}

CellPositions BoostCrossDamager::lineThrough(const CellPosition& position, bool isVertical) {
    auto& sector = InGameGrid::live()->currentSector();
    IntVector2 place = sector.toLocal(position);
    CellPositions line;
    // A column runs from the highest index to 0, a row from 0 upwards: with a height of 9 that is
    // 8, 7 and so on down to 0.
    for (int i = isVertical ? sector.height() - 1 : 0; isVertical ? i >= 0 : i < sector.width();
         i += isVertical ? -1 : 1) {
        auto one =
            isVertical ? sector.getCellPositionForced(place.x, i) : sector.getCellPositionForced(i, place.y);
        if (one && one->hasCell()) line.push_back(one);
    }
    return line;
}

CellPositions BoostCrossDamager::getTargetCellPositions(CellPosition& from) const {
    if (!from.block()) return {};
    CellPositions targets = lineThrough(from, true);
    // The chosen place lies on both lines but is listed once.
    for (auto& one : lineThrough(from, false))
        if (one != &from) targets.push_back(one);
    std::erase_if(targets, [](auto& one) { return one->isLock() || !one->isDamageable(); });
    return targets;
}

void BoostCrossDamager::onTouchUp(CellPosition& position) {
    if (!use(position).empty()) startSteplet(rake(&position));
}

Steplet BoostCrossDamager::rake(Ref<CellPosition> from) {
    auto column = lineThrough(*from, true), row = lineThrough(*from, false);
    // Both lines stay locked until the second sweep is over, so the row is still in place when the
    // rake turns to it.
    auto locks = lockAll(column), more = lockAll(row);
    // Read before the first hit, because the damage may change what the place holds.
    bool startsOnCarpet = from->canUseCarpetFrom();
    co_yield Seconds{entering};
    co_yield sweep(column, down, startsOnCarpet);
    co_yield Seconds{turning};
    co_yield sweep(row, across, startsOnCarpet);
    // The locks go before the completion is told, so that listeners find the places free. The time
    // for leaving isn't waited for here; it counts only in boostUsingDuration().
    locks.clear();
    more.clear();
    onActionComplete();
}

// A carpet spreads along with the teeth.
Steplet BoostCrossDamager::sweep(CellPositions line, double seconds, bool startsOnCarpet) {
    // Each place is hit in the middle of its share of the time: 9 places in 0.45 seconds get 0.05
    // each, the first hit comes at 0.025 and the last at 0.425.
    double start = Time::now(), each = seconds / double(line.size());
    Ref<CellPosition> previous;
    for (size_t i = 0; i < line.size(); ++i) {
        while (Time::now() < start + each * (double(i) + 0.5)) co_yield nullptr;
        // The place before may have got its carpet by the hit just made, so it is asked now and
        // not in advance.
        bool makeCarpet = (previous && previous->canUseCarpetFrom()) ||
                          (startsOnCarpet && line[i]->canGenerateCarpetInto());
        if (line[i]->isDamageable())
            session()->damagingManager()->damageCellPositions({line[i]}, DamageType::Boost,
                                                              {.makeCarpet = makeCarpet, .fullDelay = false});
        // Raised for places that can't be damaged, too, as the teeth pass over them all the same.
        struck.raise(line[i]);
        previous = line[i];
    }
    while (Time::now() < start + seconds) co_yield nullptr;
}

}
