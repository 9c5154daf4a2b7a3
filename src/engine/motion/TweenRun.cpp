/*
 * Carries one tween through time. step() turns the elapsed time into a share from 0 to 1, and
 * set() bends that with the easing and writes the result to the node or hands it to an action. The
 * first step after the delay goes through begin(), which settles the start value that later steps
 * start from. The step that reaches the end writes the last value before finish() runs the
 * completions.
 */
#include "engine/motion/TweenRun.h"

#include "engine/base/Log.h"
#include "engine/base/Maths.h"

namespace engine {

namespace {

// Sums of frame times miss a moment by the last digits.
constexpr double tweenTolerance = 1e-9;

TweenRun::Numbers numbers(Vec3 v) { return {v.x, v.y, v.z}; }

}

bool TweenRun::isOnWayBack() const {
    // With 0.5 seconds a way, 0.7 elapsed gives floor(1.4) = 1, which is odd: on the way back.
    return isBackAndForth && seconds > 0 &&
           std::fmod(std::floor((elapsed() + tweenTolerance) / seconds), 2) == 1;
}

void TweenRun::step() {
    double now = elapsed() + tweenTolerance;
    if (pausedAt || now < 0) return;
    if (!std::exchange(isUnderWay, true)) {
        begin();
        if (!isAlive() || pausedAt) return;
    }
    // With times 0 this stays false, so the tween goes on until it is cancelled or its node is
    // gone.
    bool isAtEnd = times && now >= seconds * times * (isBackAndForth ? 2 : 1);
    float share = isAtEnd || seconds <= 0 ? 1 : float(std::fmod(now, seconds) / seconds);
    // At the end, there and back finishes at share 0, the start value. On the way, 0.7 elapsed at
    // 0.5 seconds a way gives 0.4, turned into 0.6.
    if (isAtEnd ? isBackAndForth : isOnWayBack()) share = 1 - share;
    set(share);
    if (isAtEnd && Time::frame() > madeIn && isAlive()) finish(Completions::Run);
}

void TweenRun::begin() {
    if (what == Tint) {
        auto all = node->getAll<Tinted>();
        for (auto& one : all)
            if (!tinted || (one->tintsChildren() && !tinted->tintsChildren())) tinted = one;
        if (!tinted) Log::warning("nothing on " + node->name + " has a colour", "Tween");
    }
    if (!std::exchange(hasStart, true)) start = read();
    guarded([&] { onStart(); });
}

void TweenRun::set(float share) {
    float eased = ease(share);
    if (what == Path) {
        if (!path.segments()) return;
        node->setPosition(path.point(eased));
        if (!turnsAlong) return;
        Vec3 way = path.direction(eased);
        node->setEuler({0, 0, toDegrees(std::atan2(way.y, way.x))});
    } else if (what != Nothing) {
        // What doesn't change is read anew each time: another tween may change it.
        Numbers value = parts == 0b111 || parts == 0b1111 ? end : read();
        // At exactly 1 the end is copied, so that rounding in lerp can't leave the value slightly
        // beside it.
        for (int i = 0; i < 4; ++i)
            if (parts >> i & 1) value[i] = eased == 1 ? end[i] : lerp(start[i], end[i], eased);
        write(value);
    }
}

TweenRun::Numbers TweenRun::read() const {
    switch (what) {
    case Position:
        return numbers(node->position());
    case LocalPosition:
        return numbers(node->localPosition());
    case Scale:
        return numbers(node->localScale());
    case Turn:
        return numbers(node->euler());
    case LocalTurn:
        return numbers(node->localEuler());
    case Tint: {
        Colour tint = tinted ? tinted->tint() : Colour();
        return {tint.r, tint.g, tint.b, tint.a};
    }
    default:
        return start;
    }
}

void TweenRun::write(const Numbers& value) {
    Vec3 vector{value[0], value[1], value[2]};
    switch (what) {
    case Position:
        return node->setPosition(vector);
    case LocalPosition:
        return node->setLocalPosition(vector);
    case Scale:
        return node->setLocalScale(vector);
    case Turn:
        return node->setEuler(vector);
    case LocalTurn:
        return node->setLocalEuler(vector);
    case Tint:
        if (tinted) tinted->setTint({value[0], value[1], value[2], value[3]});
        return;
    default:
        return each(value[0]);
    }
}

// Its actions are given back at once, whoever still has a handle.
void TweenRun::finish(Completions then) {
    isOver = true;
    // Taken out before they run, so an action that uses this tween again finds it over and its
    // list empty.
    auto actions = std::exchange(completions, {});
    Action<> started = std::exchange(onStart, {});
    Action<float> changed = std::exchange(each, {});
    if (then == Completions::Run)
        for (const Action<>& action : actions) guarded([&] { action(); });
}

}
