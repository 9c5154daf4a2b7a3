/*
 * Spreads an amount that a boost restores over arrows that fly to the counter in the HUD. init
 * subscribes play to the boosts that are a BoostAddStep; play announces the whole amount to the
 * HUD and then schedules sendArrow. When an arrow lands, it hands its share to the HUD, so the
 * shares have to add up to what was announced.
 */
#include "presentation/boosts/StartMovesBoostFx.h"

#include "engine/assets/Assets.h"
#include "engine/draw/SpriteRenderer.h"
#include "level/boosts/IngameRestoreBoost.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(StartMovesBoostFx) {
    d.base<Scriptlet>();
    d.field("arrowDelay", &StartMovesBoostFx::arrowDelay);
    d.field("arrowFlyDuration", &StartMovesBoostFx::arrowFlyDuration);
}

void StartMovesBoostFx::init(const BoostSwitcher& boosts, Ref<LevelHud> hud) {
    hud_ = std::move(hud);
    for (auto& one : boosts.boosts())
        if (auto boost = one.as<BoostAddStep>()) boost->restoring.add({this, &StartMovesBoostFx::play});
}

void StartMovesBoostFx::play(int amount) {
    hud_->awaitMore(amount);
    LevelSounds::play("movesAmuletStart");
    for (int i = 0; i < arrows; ++i) {
        // The difference of two rounded-down running totals, so no rest is lost: 5 gives 1, 2 and
        // 2. An amount of 2 gives 0, 1 and 1, so an arrow may carry nothing.
        int part = amount * (i + 1) / arrows - amount * i / arrows;
        Tween::call(node(), arrowDelay * i, [this, i, part] { sendArrow(i, part); });
    }
}

// It swings out to the side, and turns small as it dives into the counter.
void StartMovesBoostFx::sendArrow(int index, int amount) {
    Vec2 middle = InGameGrid::live()->currentSector().sectorRect().centre();
    Vec3 from(middle.x, middle.y, 0), to = hud_->counter->node()->position(), way = to - from;
    // index - 1 is -1, 0 or 1: the outer arrows bend to opposite sides by a quarter of the way,
    // and the middle one only gets the lift of 0.9.
    Vec3 aside = Vec3(-way.y, way.x, 0) * (0.25f * float(index - 1)) + Vec3(0, 0.9f, 0);
    auto arrow = SceneNode::create("Arrow", node());
    auto picture = arrow->add<SpriteRenderer>();
    picture->sprite = Assets::load<Sprite>("ui/move_arrow");
    picture->sortingLayer = "flyingTarget";
    picture->sortingOrder = 2;
    instantiate(Assets::load<SceneNode>("effects/FlightTrail"), arrow);
    BezierPath path;
    path.add(from, from + aside, to - way * 0.3f + aside, to);
    float size = InGameGrid::live()->cellWidth;
    arrow->setLocalScale(Vec3(1, 1, 1) * (0.2f * size));
    Tween::scale(arrow, 1.5f * size, 0.2).ease(Ease::OutBack);
    // With the default 0.5 s this starts at 0.25 s, when the growth of 0.2 s is over.
    Tween::scale(arrow, 0.6f * size, arrowFlyDuration / 2).from(1.5f * size).delay(arrowFlyDuration / 2);
    Tween::bezier(arrow, path, arrowFlyDuration)
        .ease(Ease::InQuad)
        .onComplete({this, [this, arrow, index, amount] {
                         destroy(arrow);
                         hud_->receive(amount);
                         LevelSounds::play("movesAmulet_" + std::to_string(index + 1));
                     }});
}

}
