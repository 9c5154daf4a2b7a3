#include "presentation/boosts/RakeView.h"

#include "level/boosts/BoostCrossDamager.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(RakeView) { d.base<ToolView>().tag(toolTag, "BoostCrossDamager"); }

void RakeView::follow() {
    boostAs<BoostCrossDamager>()->struck.add({this, [this](const Ref<CellPosition>&) {
                                                  note_ = std::min(note_ + 1, LevelSounds::notes);
                                                  LevelSounds::play("scratch_" + std::to_string(note_));
                                              }});
}

Steplet RakeView::act(CellPositions) {
    auto boost = boostAs<BoostCrossDamager>();
    auto from = boost->lastCellPos();
    auto column = BoostCrossDamager::lineThrough(*from, true),
         row = BoostCrossDamager::lineThrough(*from, false);
    note_ = 0;
    co_yield sweep(column, {0, -1, 0}, 0, boost->entering, boost->down);
    note_ = 0;
    co_yield sweep(row, {1, 0, 0}, 90, boost->turning, boost->across);
    Tween::move(tool(), tool()->position() + Vec3(60 * unit(), 0, 0), boost->leaving).ease(Ease::OutQuad);
    vanish(boost->leaving);
}

// From the edge before the first place to the one behind the last, so that the teeth are in the middle of each as it is hit.
Steplet RakeView::sweep(CellPositions line, Vec3 way, float degrees, double enters, double seconds) {
    constexpr float teeth = 42; // ahead of the middle of the drawing
    Vec3 first = line.front()->node()->position() - way * ((50 + teeth) * unit());
    Vec3 last = line.back()->node()->position() + way * ((50 - teeth) * unit());
    Tween::cancelAll(tool());
    place(first - way * (60 * unit()), degrees, 1.1f);
    Tween::move(tool(), first, enters).ease(Ease::OutQuad);
    co_yield Seconds{enters};
    Tween::move(tool(), last, seconds);
    co_yield Seconds{seconds};
}

}
