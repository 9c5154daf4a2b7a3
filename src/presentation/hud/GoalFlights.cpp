#include "presentation/hud/GoalFlights.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "presentation/board/ElementLooks.h"
#include "presentation/hud/LevelHud.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(GoalFlights) {
    d.base<Scriptlet>().implements<IGoalFlights>();
    d.field("bezierCPK1", &GoalFlights::bezierCPK1);
    d.field("bezierCPK2", &GoalFlights::bezierCPK2);
    d.field("arc", &GoalFlights::arc);
    d.field("seconds", &GoalFlights::seconds);
    d.field("interval", &GoalFlights::interval);
}

void GoalFlights::onCreate() {
    hud_ = node()->get<LevelHud>();
    SceneComponentProvider::RegisterComponent<IGoalFlights>(this);
}

void GoalFlights::Fly(Vec3 from, const std::string& view, const WinCondition& goal, Action<> landed) {
    auto sign = hud_->SignOf(goal);
    auto look = ElementLooks::Instance()->Find(view);
    if (!sign || !look) return landed();
    auto picture = look->SpriteFor(1);
    Vec2 widths{picture->size().x * 1.15f, sign->icon->rect().width * sign->node()->scale().x};
    Fly(from, picture, sign->icon->node()->position(), widths,
        {this, [=] {
             landed();
             AudioManager::Instance()->SoundController().Play("targetLanding");
             if (sign) sign->Pulse();
         }});
}

void GoalFlights::Fly(Vec3 from, const Ref<Sprite>& picture, Vec3 to, Vec2 widths, Action<> landed) {
    auto flyer = SceneNode::create("Flight")->add<SpriteRenderer>();
    flyer->sprite = picture;
    flyer->sortingLayer = "flyingTarget";
    flyer->sortingOrder = 1;
    flyer->node()->setPosition(from);

    Vec2 way = to.xy() - from.xy();
    BezierPath path;
    Vec2 rise{0, arc * way.length()};
    path.add(from, from + way * bezierCPK1 + rise, to - way * bezierCPK2 + rise, to);
    double time = std::clamp(0.1f * way.length(), seconds.x, seconds.y);
    nextStart_ = std::max(nextStart_ + interval, Time::now());
    double delay = nextStart_ - Time::now();
    widths = widths * (1 / picture->size().x);
    Tween::scale(flyer->node(), widths.y, time).from(widths.x).delay(delay).ease(Ease::InQuad);
    Tween::bezier(flyer->node(), path, time)
        .delay(delay)
        .ease(Ease::InOutSine)
        .onComplete({this, [=] {
                         destroy(flyer->node());
                         landed();
                     }});
}

}
