#include "presentation/hud/GoalFlights.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Maths.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "level/board/InGameGrid.h"
#include "presentation/hud/LevelHud.h"
#include "presentation/looks/LevelSounds.h"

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
    effects_ = std::make_unique<BoardEffects>(nullptr);
    SceneComponentProvider::registerComponent<GoalFlights>(this);
}

void GoalFlights::fly(const Ref<SpriteRenderer>& picture, const std::string& view, Action<> landed) {
    auto sign = hud_->signFor(view);
    if (!sign) return landed();
    float width = picture->sprite->size().x * picture->node()->scale().x;
    float signWidth = sign->icon->rect().width * sign->icon->node()->scale().x;
    auto land = [=, this] {
        bool wasOpen = sign && !sign->goal()->checkOnWin();
        landed();
        bool isReached = wasOpen && sign->goal()->checkOnWin();
        LevelSounds::play(isReached ? "star" : "targetLanding");
        if (!sign) return;
        sign->pulse();
        effects_->play(isReached ? "GoalDone" : "Landing", sign->icon->node()->position());
    };
    launch(picture, sign->icon->node(), {width, signWidth}, {this, land});
}

void GoalFlights::fly(Vec3 from, const Ref<Sprite>& picture, const Ref<SceneNode>& to, Vec2 widths,
                      Action<> landed) {
    auto flyer = SceneNode::create("Flight")->add<SpriteRenderer>();
    flyer->sprite = picture;
    flyer->node()->setPosition(from);
    auto land = [=] {
        destroy(flyer->node());
        landed();
    };
    launch(flyer, to, widths, {this, land});
}

float GoalFlights::getFlyingTime(Vec3 from) const {
    Rect board = InGameGrid::live()->currentSector().sectorRect();
    return lerpClamped(minT, maxT, (from.x - board.x) / board.width);
}

void GoalFlights::launch(const Ref<SpriteRenderer>& flyer, const Ref<SceneNode>& to, Vec2 widths,
                         Action<> landed) {
    nextStart_ = std::max(nextStart_ + interval, Time::now());
    flyer->sortingLayer = "flyingTarget";
    flyer->sortingOrder = 1;
    widths = widths * (1 / flyer->sprite->size().x);
    Vec3 from = flyer->node()->position();
    auto move = [=, this](float share) {
        if (!to) return;
        Vec3 end = to->position(); // the window may change on the way
        Vec2 way = end.xy() - from.xy(), rise{0, arc * way.length()};
        BezierPath path;
        path.add(from, from + way * bezierCPK1 + rise, end - way * bezierCPK2 + rise, end);
        flyer->node()->setPosition(path.point(animCurve(share)));
        float size = lerp(widths.x, widths.y, share * share) * (1 + lift * std::sin(pi * share));
        flyer->node()->setLocalScale({size, size, 1});
    };
    auto trail = instantiate(Assets::load<SceneNode>("effects/FlightTrail"), flyer->node());
    auto land = [trail, landed] {
        destroy(trail);
        landed();
    };
    Tween::value(flyer->node(), 0, 1, double(getFlyingTime(from)), {this, move})
        .delay(nextStart_ - Time::now())
        .onComplete({this, land});
}

}
