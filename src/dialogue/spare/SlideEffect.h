// Lets the widget of its node slide in from an edge of its canvas.
#pragma once

#include "dialogue/spare/GUIEffect.h"
#include "engine/base/Rect.h"

namespace game {

class SlideEffect : public GUIEffect {
public:
    enum class SlideDirection { FromBottom, FromTop, FromLeft, FromRight };

    SlideDirection direction = SlideDirection::FromBottom;
    float duration = 0.3f; // seconds

    // From its place to wholly beyond that edge of a screen of this size; y counts upwards.
    static Vec2 wayOut(SlideDirection direction, const Rect& area, Vec2 screen);

    Steplet play() override;
    static void describe(Describe<SlideEffect>&);
};

}
