/*
 * Moves the figure in two layers: the node travels over the ground, while the body inside it rises
 * and rocks. go() sets the place anew each frame until the way is done, then stand() puts the
 * figure exactly on its goal. Meanwhile isGoing_ lets onFrame() row the oars, if there are some.
 */
#include "live/events/levelschain/MapTraveller.h"

#include "engine/base/Maths.h"
#include "engine/scene/Time.h"
#include "ui/sound/AudioManager.h"

namespace game {

static constexpr float printShares[] = {0.38f, 0.62f}; // of the way
static constexpr double strokeTime = 0.9;              // seconds

DESCRIBE(MapTraveller) {
    d.base<Scriptlet>();
    d.field("speed", &MapTraveller::speed);
    d.field("hopHeight", &MapTraveller::hopHeight);
    d.field("hopLength", &MapTraveller::hopLength);
    d.field("body", &MapTraveller::body);
    d.field("shadow", &MapTraveller::shadow);
    d.field("oars", &MapTraveller::oars);
    d.field("wake", &MapTraveller::wake);
    d.field("print", &MapTraveller::print);
    d.field("sound", &MapTraveller::sound).tag("names", "sounds");
}

void MapTraveller::place(Vec2 ground, float height) {
    node()->setLocalPosition({ground.x, ground.y, 0});
    body->setLocalPosition({0, height, 0});
    // The shadow shrinks as the body rises: at a height of 25 it has 0.8 of its size.
    if (shadow) shadow->setLocalScale(Vec3(1, 1, 1) * (1 - height * 0.008f));
}

void MapTraveller::stand(Vec2 point) {
    place(point, 0);
    if (wake) wake->setActive(false);
}

void MapTraveller::leavePrint(Vec2 from, Vec2 to, float share) {
    Vec2 way = to - from, place = from + way * share;
    auto copy = instantiate(print, print->parent());
    copy->setActive(true);
    copy->setLocalPosition({place.x, place.y, 0});
    // An unturned print points up. A way to the right gives atan2(-1, 0), so -90 degrees, a
    // quarter turn clockwise.
    copy->setLocalEuler({0, 0, toDegrees(std::atan2(-way.x, way.y))});
}

void MapTraveller::leavePrints(Vec2 from, Vec2 to) {
    if (print)
        for (float share : printShares) leavePrint(from, to, share);
}

// Evenly in hops; a boat gathers way and loses it again.
Steplet MapTraveller::go(Vec2 from, Vec2 to) {
    Vec2 way = to - from;
    float length = std::hypot(way.x, way.y);
    double seconds = length / speed;
    // A way of 200 with hops of 50 takes 4 hops; one of 60 would round to 1 but takes 2. Without a
    // hop height there are none, and no landing sounds either.
    int hops = hopHeight > 0 ? std::max(2, int(std::lround(length / hopLength))) : 0, landed = 0;
    size_t printed = 0;
    // The body is mirrored only if the way leads clearly to the left; a nearly upright one keeps
    // it looking to the right.
    body->setLocalScale({way.x < -10 ? -1.f : 1.f, 1, 1});
    if (wake) wake->setActive(true);
    isGoing_ = true;
    // A way of no length skips the loop and goes straight to stand().
    for (double gone = 0; gone < seconds; gone += Time::delta()) {
        float share = float(gone / seconds);
        if (int(share * float(hops)) > landed) {
            ++landed;
            if (!sound.empty()) AudioManager::instance()->soundController().play(sound);
        }
        if (print && printed < std::size(printShares) && share > printShares[printed])
            leavePrint(from, to, printShares[printed++]);
        // Each half wave of the sine is one hop: with 4 hops the figure is on the ground at shares
        // 0.25, 0.5 and 0.75. With none the height stays 0.
        float hop = float(std::abs(std::sin(double(share) * hops * std::numbers::pi)));
        // Gliding starts and ends slowly: at a share of 0.25 only about 0.16 of the way is
        // covered, at 0.5 exactly half.
        float covered = hops ? share : share * share * (3 - 2 * share);
        place(from + way * covered, hop * hopHeight);
        co_yield nullptr;
    }
    isGoing_ = false;
    stand(to);
}

// A boat rocks a little even where it lies.
void MapTraveller::onFrame() {
    if (!oars) return;
    double now = Time::now();
    body->setLocalEuler({0, 0, float(std::sin(now * 1.7)) * 1.6f});
    if (!isGoing_) return;
    // Counts only time under way, so the next leg takes up the stroke where the last one stopped.
    double before = std::exchange(strokes_, strokes_ + Time::delta());
    // Sounds when a multiple of strokeTime is passed: from 0.89 to 0.91 the whole part goes from 0
    // to 1.
    if (!sound.empty() && int(before / strokeTime) != int(strokes_ / strokeTime))
        AudioManager::instance()->soundController().play(sound);
    constexpr float lowest = -16, highest = 14; // degrees
    float turn = float(std::sin(strokes_ / strokeTime * 2 * std::numbers::pi));
    // The middle is -1 and the swing 15 to either side, which gives -16 to 14.
    oars->setLocalEuler({0, 0, (lowest + highest) / 2 + (highest - lowest) / 2 * turn});
}

}
