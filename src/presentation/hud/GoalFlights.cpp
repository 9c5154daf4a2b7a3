#include "presentation/hud/GoalFlights.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Maths.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "level/session/grid/InGameGrid.h"
#include "presentation/hud/LevelHud.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(GoalFlights) {
    d.base<Scriptlet>();
    d.field("bezierCPK1", &GoalFlights::bezierCPK1);
    d.field("bezierCPK2", &GoalFlights::bezierCPK2);
    d.field("arc", &GoalFlights::arc);
    d.field("minT", &GoalFlights::minT);
    d.field("maxT", &GoalFlights::maxT);
    d.field("animCurve", &GoalFlights::animCurve);
    d.field("lift", &GoalFlights::lift);
    d.field("interval", &GoalFlights::interval);
}

void GoalFlights::onCreate() {
    hud_ = node()->get<LevelHud>();
    SceneComponentProvider::RegisterComponent<GoalFlights>(this);
}

void GoalFlights::Fly(const Ref<SpriteRenderer>& picture, const std::string& view, Action<> landed) {
    auto sign = hud_->SignFor(view);
    if (!sign) return landed();
    float width = picture->sprite->size().x * picture->node()->scale().x;
    launch(picture, sign->icon->node()->position(),
           {width, sign->icon->rect().width * sign->node()->scale().x},
           {this, [=] {
                landed();
                AudioManager::Instance()->SoundController().Play("targetLanding");
                if (sign) sign->Pulse();
            }});
}

void GoalFlights::Fly(Vec3 from, const Ref<Sprite>& picture, Vec3 to, Vec2 widths, Action<> landed) {
    auto flyer = SceneNode::create("Flight")->add<SpriteRenderer>();
    flyer->sprite = picture;
    flyer->node()->setPosition(from);
    launch(flyer, to, widths, {this, [=] {
                                   destroy(flyer->node());
                                   landed();
                               }});
}

float GoalFlights::GetFlyingTime(Vec3 from) const {
    auto grid = InGameGrid::Live();
    Rect board = grid ? grid->currentSector().sectorRect() : Rect{-3, 0, 6, 0};
    return lerpClamped(minT, maxT, (from.x - board.x) / board.width);
}

void GoalFlights::launch(const Ref<SpriteRenderer>& flyer, Vec3 to, Vec2 widths, Action<> landed) {
    Vec3 from = flyer->node()->position();
    Vec2 way = to.xy() - from.xy(), rise{0, arc * way.length()};
    BezierPath path;
    path.add(from, from + way * bezierCPK1 + rise, to - way * bezierCPK2 + rise, to);
    double seconds = double(GetFlyingTime(from));
    nextStart_ = std::max(nextStart_ + interval, Time::now());
    double delay = nextStart_ - Time::now();

    flyer->sortingLayer = "flyingTarget";
    flyer->sortingOrder = 1;
    widths = widths * (1 / flyer->sprite->size().x);
    auto grow = [=, this](float share) {
        float size = lerp(widths.x, widths.y, share * share) * (1 + lift * std::sin(pi * share));
        flyer->node()->setLocalScale({size, size, 1});
    };
    Tween::value(flyer->node(), 0, 1, seconds, {this, grow}).delay(delay);
    Tween::bezier(flyer->node(), path, seconds).delay(delay).ease(animCurve).onComplete(landed);
}

}
