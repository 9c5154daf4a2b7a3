// Gestures of fingers, told to whoever listens, in units of the world that the main camera shows.
#pragma once

#include "core/game.h"
#include "engine/base/Vec2.h"
#include "engine/scene/Scriptlet.h"

namespace game {

// One finger that drags.
class ScrollGesture : public Scriptlet {
public:
    class ScrollGestureListener {
    public:
        virtual ~ScrollGestureListener() = default;
        virtual void onMove(Vec2 d) = 0;
        virtual void onThrow(Vec2 d) = 0; // the last step before the finger left
    };
    // It outlives the gesture.
    void addScrollGestureListener(ScrollGestureListener* listener) {
        if (listener) listeners_.push_back(listener);
    }

    void onFrame() override;
    static void describe(Describe<ScrollGesture>&);

private:
    std::vector<ScrollGestureListener*> listeners_;
    Vec2 lastTouchPos_;
    int fingerId_ = -1; // -1: none
};

// Two fingers that pinch.
class ScaleGesture : public Scriptlet {
public:
    class ScaleGestureListener {
    public:
        virtual ~ScaleGestureListener() = default;
        virtual void onScale(float s) = 0; // above 1: larger
    };
    void addScaleGestureListener(ScaleGestureListener* listener) {
        if (listener) listeners_.push_back(listener);
    }
    // For buttons.
    void zoomIn() { tell(1.1f); }
    void zoomOut() { tell(0.9f); }

    void onFrame() override;
    static void describe(Describe<ScaleGesture>&);

private:
    void tell(float scale);
    std::vector<ScaleGestureListener*> listeners_;
};

}
