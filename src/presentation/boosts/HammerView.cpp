#include "presentation/boosts/HammerView.h"

#include "engine/base/Maths.h"
#include "presentation/board/GridShaker.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(HammerView) { d.base<ToolView>().tag(toolTag, "BoostHammer"); }

// Together they are the delay after which the boost strikes.
static constexpr double appears = 0.1, drawsBack = 0.2, strikes = 0.08, stands = 0.05, goes = 0.2; // seconds
static constexpr float rest = -8, back = -38, struck = 68;                                         // degrees

// The middle of the drawing goes around the grip.
void HammerView::swing(float degrees) {
    constexpr float handle = 62;
    float angle = degrees * pi / 180;
    place(grip_ + Vec3(-std::sin(angle), std::cos(angle), 0) * (handle * unit()), degrees, 1.35f);
}

Steplet HammerView::act(CellPositions targets) {
    Vec3 target = targets[0]->node()->position();
    grip_ = target + Vec3(88, -30, 0) * unit();
    LevelSounds::play("whoosh");
    swing(rest);
    Tween::scale(tool(), 135 * unit(), appears).from(80 * unit()).ease(Ease::OutBack);
    co_yield Seconds{appears};
    Tween::value(node(), rest, back, drawsBack, {this, &HammerView::swing}).ease(Ease::OutQuad);
    co_yield Seconds{drawsBack};
    Tween::value(node(), back, struck, strikes, {this, &HammerView::swing}).ease(Ease::InQuad);
    co_yield Seconds{strikes};
    effects_.play("RocketHit", target, 0.8f);
    if (auto board = node()->parent()->get<GridShaker>())
        board->shakeIt({0.16, {{0, 0}, {1, 0}}, {{0, 0}, {0.25f, -0.03f}, {0.6f, 0.015f}, {1, 0}}});
    co_yield Seconds{stands};
    vanish(goes);
}

}
