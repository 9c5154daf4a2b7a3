// A tween at work; Tween is the handle to it.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/scene/Tinted.h"

namespace engine {

struct TweenRun {
    using Numbers = std::array<float, 4>;
    enum What { Nothing, Position, LocalPosition, Scale, Turn, LocalTurn, Tint, Number, Path };

    int id = 0;
    Ref<SceneNode> node;
    bool hasNode = false;
    unsigned life = 0; // of the node; 0: any

    What what = Nothing;
    unsigned parts = 0; // bits of the numbers that change
    Numbers start = {}, end = {};
    bool hasStart = false; // given or read
    bool turnsAlong = false;
    Ref<Tinted> tinted;
    BezierPath path;
    Action<float> each;
    Easing ease;

    double began = Time::now(); // by its own clock
    double delay = 0, seconds = 0;
    std::optional<double> pausedAt;
    long madeIn = Time::frame();
    int times = 1; // 0: for ever
    bool isBackAndForth = false;
    bool isRealTime = false;
    bool isUnderWay = false;
    bool isOver = false;
    Action<> onStart;
    std::vector<Action<>> completions;

    bool isAlive() const {
        return !isOver && (!hasNode || (node && (!life || life == node.record()->life())));
    }
    double clock() const { return isRealTime ? Time::unscaled() : Time::now(); }
    double elapsed() const { return pausedAt.value_or(clock()) - began - delay; }
    bool isOnWayBack() const;

    void step();
    void finish(Completions then);

private:
    void begin();
    void set(float share);
    Numbers read() const;
    void write(const Numbers& value);
};

}
