// A rectangle of the screen, in pixels or as parts of its size. Places count from the upper left, y down.
#pragma once

#include "core/game.h"
#include "engine/base/Rect.h"

namespace game {

struct ScaledValue {
    enum class ValueScale { Pixel, Normalized };

    ValueScale scale = ValueScale::Pixel;
    float value = 0;

    static ScaledValue fromPixelValue(float value) { return {ValueScale::Pixel, value}; }
    static ScaledValue fromNormalizedValue(float value) { return {ValueScale::Normalized, value}; }
    float getPixelValue(float size) const { return scale == ValueScale::Pixel ? value : value * size; }
};

enum class ScaledRectAlignment {
    TopLeft,
    TopCenter,
    TopRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    BottomLeft,
    BottomCenter,
    BottomRight,
};

struct ScaledRect {
    ScaledRectAlignment origin = ScaledRectAlignment::TopLeft; // the point of the screen
    // And that of the rectangle which lies there.
    ScaledRectAlignment alignment = ScaledRectAlignment::TopLeft;
    ScaledValue x = {}, y = {}, width = {}, height = {};
    float minPixelWidth = 0, minPixelHeight = 0;

    static ScaledRect wholeScreen();
    Rect getPixelRect() const; // of the present screen
    Rect getPixelRect(Vec2 screen) const;
};

}
