#include "presentation/boosts/RakeView.h"

#include "engine/assets/Assets.h"
#include "level/boosts/BoostCrossDamager.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(RakeView) { d.base<ToolView>().tag(toolTag, "BoostCrossDamager"); }

void RakeView::follow() { boostAs<BoostCrossDamager>()->struck.add({this, &RakeView::scratch}); }

// Sand sprays, a note higher each time, and the rake jolts to one side and to the other.
void RakeView::scratch(const Ref<CellPosition>& position) {
    note_ = std::min(note_ + 1, LevelSounds::notes);
    LevelSounds::play("scratch_" + std::to_string(note_));
    effects_.play("SandSpray", position->node()->position());
    constexpr float jolt = 7; // degrees
    Tween::value(tool(), note_ % 2 ? jolt : -jolt, 0, 0.08, {this, &RakeView::tilt}).ease(Ease::OutQuad);
}

void RakeView::tilt(float degrees) { tool()->setLocalEuler({0, 0, degrees_ + degrees}); }

Steplet RakeView::act(CellPositions) {
    auto boost = boostAs<BoostCrossDamager>();
    auto from = boost->lastCellPos();
    auto column = BoostCrossDamager::lineThrough(*from, true),
         row = BoostCrossDamager::lineThrough(*from, false);
    co_yield sweep(column, {0, -1, 0}, 0, boost->entering, boost->down);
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
    note_ = 0;
    degrees_ = degrees;
    place(first - way * (60 * unit()), degrees, 1.2f);
    Tween::move(tool(), first, enters).ease(Ease::OutQuad);
    co_yield Seconds{enters};
    auto furrows = instantiate(Assets::load<SceneNode>("effects/Furrows"), tool());
    Tween::move(tool(), last, seconds);
    co_yield Seconds{seconds};
    furrows->setParent(node()); // they stay for a while
    Tween::call(furrows, 1, [furrows] { destroy(furrows); });
}

}
