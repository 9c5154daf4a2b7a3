/*
 * Sends pictures along Bezier arcs to a goal sign, to the move counter or to a given node. The
 * public calls differ in whose picture flies and what happens on landing; launch() staggers the
 * starts, works out time and size, and runs one tween per picture. All flights share nextStart_,
 * which spaces out those that start together, and lastLanding_, by which surplus pictures and the
 * last one wait for those on their way.
 */
#include "presentation/hud/GoalFlights.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Maths.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "level/board/InGameGrid.h"
#include "presentation/hud/LevelHud.h"
#include "presentation/looks/BoardVeil.h"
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
    air_ = SceneNode::create("Flights");
    effects_ = std::make_unique<BoardEffects>(air_);
    SceneComponentProvider::registerComponent<GoalFlights>(this);
}

void GoalFlights::fly(const Ref<SpriteRenderer>& picture, const std::string& view, Action<> landed) {
    auto sign = hud_->signFor(view);
    if (!sign) return landed();
    // Enough are under way already: with 3 left and 3 flying, a fourth shrinks to nothing where it
    // is and reports its landing 0.02 seconds after the latest one.
    if (!sign->awaitsMore()) {
        picture->node()->setLocalScale({});
        Tween::call(picture->node(), std::max(0., lastLanding_ - Time::now()) + 0.02, landed);
        return;
    }
    // Counted before the launch, so that the next call, and the question below whether this is the
    // last one, come after this picture is included.
    sign->onFlight(1);
    float width = picture->sprite->size().x * picture->node()->scale().x;
    float signWidth = sign->icon->rect().width * sign->icon->node()->scale().x;
    auto land = [=, this] {
        if (sign) sign->onFlight(-1);
        landed();
        if (!sign) return;
        effects_->play("Landing", sign->icon->node()->position());
        if (sign->goal()->checkOnWin()) return; // which has a moment of its own
        sign->pulse();
        LevelSounds::playLanding();
    };
    launch(picture, sign->icon->node(), {width, signWidth}, {this, land}, !hud_->awaitsMore());
}

namespace {

Ref<SpriteRenderer> makeFlyer(const Ref<SceneNode>& air, Vec3 from, const Ref<Sprite>& picture) {
    auto flyer = SceneNode::create("Flight", air)->add<SpriteRenderer>();
    flyer->sprite = picture;
    flyer->node()->setPosition(from);
    return flyer;
}

}

void GoalFlights::fly(Vec3 from, const Ref<Sprite>& picture, const Ref<SceneNode>& to, Vec2 widths,
                      Action<> landed) {
    auto flyer = makeFlyer(air_, from, picture);
    auto land = [=] {
        destroy(flyer->node());
        landed();
    };
    launch(flyer, to, widths, {this, land});
}

void GoalFlights::flyToMoves(Vec3 from, const Ref<Sprite>& picture, double seconds) {
    auto flyer = makeFlyer(air_, from, picture);
    auto to = hud_->counter->node();
    auto land = [=, this] {
        destroy(flyer->node());
        if (to) effects_->play("Landing", to->position());
        LevelSounds::playLanding();
    };
    float width = picture->size().x;
    launch(flyer, to, {width, width * 0.6f}, {this, land}, false, seconds);
}

void GoalFlights::hide() {
    air_->setActive(false);
    // The pictures of elements may hang outside air_, so they are switched off one by one.
    for (auto& picture : std::exchange(flying_, {}))
        if (picture) picture->setActive(false);
}

float GoalFlights::getFlyingTime(Vec3 from) const {
    Rect board = InGameGrid::live()->currentSector().sectorRect();
    // With the defaults a start at the left edge takes 1 second, one in the middle 1.5, and one at
    // or past the right edge 2.
    return lerpClamped(minT, maxT, (from.x - board.x) / board.width);
}

void GoalFlights::launch(const Ref<SpriteRenderer>& flyer, const Ref<SceneNode>& to, Vec2 widths,
                         Action<> landed, bool isLast, double givenSeconds) {
    // However many there are, the last one waits no longer than that.
    double wait = givenSeconds > 0 ? 0 : std::max(0., nextStart_ - Time::now()), start = Time::now() + wait;
    // The gap shrinks as the wait nears longestWait: pictures launched at one moment wait 0, 0.04,
    // 0.072, 0.098 and so on, and stay below 0.2.
    nextStart_ = start + interval * (1 - wait / longestWait);
    flyer->sortingLayer = "flyingTarget";
    flyer->sortingOrder = 1;
    // From here on widths holds scales of the sprite, no longer lengths.
    widths = widths * (1 / flyer->sprite->size().x);
    Vec3 from = flyer->node()->position();
    double seconds = givenSeconds > 0 ? givenSeconds : double(getFlyingTime(from));
    float growth = lift;
    if (isLast) {
        // The last one has to land after the others, so it flies longer still if one that set out
        // before would be in the air at its end.
        seconds = std::max(seconds + lastSeconds, lastLanding_ + interval - start);
        // Solves the size formula in move for share 0.5, where share * share is 0.25 and the sine
        // is 1. With sprite and cell 1 wide and scales 1 and 0.6 the base is 0.9, so growth is 1.7
        // / 0.9 - 1, about 0.89.
        growth = lastWidth * InGameGrid::live()->cellWidth /
                     (flyer->sprite->size().x * lerp(widths.x, widths.y, 0.25f)) -
                 1;
        if (auto veil = S::di<BoardVeil>()) veil->show({0.02f, 0.08f, 0.2f, 0.25f}, 0.25, seconds + 0.1, 0.3);
    }
    lastLanding_ = std::max(lastLanding_, start + seconds);
    auto move = [=, this](float share) {
        // Without the target the picture stands still, but the tween runs on, so landed() is still
        // called.
        if (!to) return;
        Vec3 end = to->position(); // the window may change on the way
        Vec2 way = end.xy() - from.xy(), rise{0, arc * way.length()};
        BezierPath path;
        path.add(from, from + way * bezierCPK1 + rise, end - way * bezierCPK2 + rise, end);
        flyer->node()->setPosition(path.point(animCurve(share)));
        float size = lerp(widths.x, widths.y, share * share) * (1 + growth * std::sin(pi * share));
        flyer->node()->setLocalScale({size, size, 1});
    };
    auto trail = instantiate(Assets::load<SceneNode>("effects/FlightTrail"), flyer->node());
    flying_.push_back(flyer->node());
    auto land = [=, this] {
        std::erase(flying_, flyer->node());
        destroy(trail);
        landed();
    };
    Tween::value(flyer->node(), 0, 1, seconds, {this, move}).delay(wait).onComplete({this, land});
}

}
