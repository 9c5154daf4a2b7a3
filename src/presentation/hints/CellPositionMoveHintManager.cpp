/*
 * Draws a pulsing closed line around the places of a hinted move. The session's events lead to
 * showHint and hideHint; showHint has outline work out the corners and shifts them to where the
 * figure stands. A hint shown as unhidable ignores the session's hiding and keeps other hints out,
 * until hideHint is called directly.
 */
#include "presentation/hints/CellPositionMoveHintManager.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(CellPositionMoveHintManager) {
    d.base<Scriptlet>();
    d.field("gap", &CellPositionMoveHintManager::gap);
    d.field("corner", &CellPositionMoveHintManager::corner);
}

void CellPositionMoveHintManager::onCreate() {
    SceneComponentProvider::registerComponent<CellPositionMoveHintManager>(this);
    line_ = node()->get<LineRenderer>();
    line_->closed = true;
    line_->setEnabled(false);
}

void CellPositionMoveHintManager::onStart() {
    auto session = S::di<FMInGameCycleController>();
    session->hintShown.add({this, [this](const CellPositions& figure) { showHint(figure); }});
    session->hintHidden.add({this, [this] {
                                 if (!isUnhidable_) hideHint();
                             }});
}

void CellPositionMoveHintManager::showHint(const CellPositions& figure, bool isUnhidable) {
    // An empty figure has to stop here, since its first place is read below.
    if (isUnhidable_ || figure.empty()) return;
    isUnhidable_ = isUnhidable;
    std::vector<IntVector2> places;
    for (auto& position : figure) places.push_back(*position);
    auto grid = InGameGrid::live();
    Vec3 first = figure[0]->node()->position();
    line_->points.clear();
    // The outline is measured from the middle of the first place, so that place's position is
    // added to each point.
    for (Vec2 point : outline(places, {grid->cellWidth, grid->cellHeight}, gap, corner))
        line_->points.push_back(first + Vec3(point));
    line_->setEnabled(true);
    Tween::cancelAll(node());
    Tween::alpha(node(), 1, 0.65).from(0.25f).ease(Ease::InOutSine).pingPong(0);
}

void CellPositionMoveHintManager::hideHint() {
    isUnhidable_ = false;
    line_->setEnabled(false);
    Tween::cancelAll(node());
}

std::vector<Vec2> CellPositionMoveHintManager::outline(std::vector<IntVector2> places, Vec2 cell, float gap,
                                                       float corner) {
    auto has = [&](IntVector2 place) { return std::ranges::count(places, place) > 0; };
    // From the lower left corner of the lowest place on, always along the edge with the places on the left.
    IntVector2 start = places[0], origin = places[0];
    // Gathers what hangs together with the first place, side by side; the walk below follows a
    // single edge, so the rest is dropped. The list grows while it is read, hence the loop by
    // index.
    std::vector<IntVector2> reached{start};
    for (size_t i = 0; i < reached.size(); ++i)
        for (IntVector2 step : {IntVector2{1, 0}, IntVector2{0, 1}, IntVector2{-1, 0}, IntVector2{0, -1}})
            if (IntVector2 next = reached[i] + step; has(next) && !std::ranges::count(reached, next))
                reached.push_back(next);
    places = reached;
    // The leftmost place of the lowest row has nothing below or to its left, so its lower edge is
    // sure to be on the outside.
    for (IntVector2 place : places)
        if (std::tie(place.y, place.x) < std::tie(start.y, start.x)) start = place;

    std::vector<Vec2> points;
    IntVector2 at = start, way{1, 0}; // a corner of the grid, by the place above and right of it
    do {
        at = at + way;
        IntVector2 left{-way.y, way.x};
        // The two places ahead, on either side of the way.
        auto ahead = [&](IntVector2 side) {
            IntVector2 sum = way + side;
            // Both sums are 1 or -1, which gives 0 or -1 without rounding. Going right, the left
            // side is the place at the corner itself, (0, 0), and the right side the one below,
            // (0, -1).
            return at + IntVector2{(sum.x - 1) / 2, (sum.y - 1) / 2};
        };
        IntVector2 before = way;
        // A place ahead on the right means an inner corner, none on either side an outer one; with
        // only the left one there the edge runs straight on and adds no points.
        if (has(ahead(IntVector2{0, 0} - left)))
            way = IntVector2{0, 0} - left; // it goes on to the right
        else if (!has(ahead(left)))
            way = left;
        if (way == before) continue;
        bool isOuter = way == left;
        Vec2 from{float(before.x), float(before.y)}, to{float(way.x), float(way.y)};
        Vec2 inwards = isOuter ? to - from : from - to; // towards the places
        // The half moves from the middle of a place to its lower left corner. With cells of 1 and
        // a gap of 0.1, the lower right corner of a single place is (0.5, -0.5), and the next line
        // draws it in to (0.45, -0.45).
        Vec2 middle = (Vec2(float(at.x - origin.x), float(at.y - origin.y)) - Vec2(0.5f, 0.5f)) * cell;
        middle += inwards * (gap / 2);
        Vec2 cut = cell * corner;
        // Three points cut the corner off: one before it, one near it and one after it. A single
        // place thus gives 12 points.
        points.push_back(middle - from * cut);
        points.push_back(middle + (to - from) * cut * 0.3f);
        points.push_back(middle + to * cut);
    } while (at != start || way != IntVector2{1, 0});
    return points;
}

}
