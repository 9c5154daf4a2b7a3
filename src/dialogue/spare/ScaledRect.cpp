/*
 * Works out a rectangle in pixels from two alignments, a size and a shift.
 */
#include "dialogue/spare/ScaledRect.h"

#include "engine/device/Screen.h"

namespace game {

namespace {

Vec2 shareOf(ScaledRectAlignment alignment) {
    // Relies on the enum's order, three to a row: BottomCenter is 7, which gives column 1 and row
    // 2, thus the shares 0.5 and 1.
    int place = int(alignment);
    return {float(place % 3) / 2, float(place / 3) / 2};
}

}

ScaledRect ScaledRect::wholeScreen() {
    ScaledValue all = ScaledValue::fromNormalizedValue(1);
    return {.width = all, .height = all};
}

Rect ScaledRect::getPixelRect() const { return getPixelRect(Screen::size()); }

Rect ScaledRect::getPixelRect(Vec2 screen) const {
    // The minimum is applied before aligning, so an enlarged rectangle still keeps to its point.
    Vec2 size(std::max(width.getPixelValue(screen.x), minPixelWidth),
              std::max(height.getPixelValue(screen.y), minPixelHeight));
    Vec2 shift(x.getPixelValue(screen.x), y.getPixelValue(screen.y));
    return {screen * shareOf(origin) - size * shareOf(alignment) + shift, size};
}

}
