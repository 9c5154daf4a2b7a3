// Sizes and places of a widget, whatever its anchors are. Places are local.
#pragma once

#include "core/game.h"
#include "engine/ui/UiRect.h"

namespace game {

class RectTransformExtensions {
public:
    static void setWidth(UiRect& t, float width) { t.setSize({width, t.size().y}); }
    static void setHeight(UiRect& t, float height) { t.setSize({t.size().x, height}); }
    static void setPivotAndAnchors(UiRect& t, Vec2 point);

    // Puts the corner at this share of the widget there: {0, 1} is its upper left.
    static void setCornerPosition(UiRect& t, Vec2 corner, Vec2 position);
    static void setPositionOfPivot(UiRect& t, Vec2 position) { setCornerPosition(t, t.pivot(), position); }
    static void setLeftBottomPosition(UiRect& t, Vec2 position) { setCornerPosition(t, {0, 0}, position); }
    static void setLeftTopPosition(UiRect& t, Vec2 position) { setCornerPosition(t, {0, 1}, position); }
    static void setRightBottomPosition(UiRect& t, Vec2 position) { setCornerPosition(t, {1, 0}, position); }
    static void setRightTopPosition(UiRect& t, Vec2 position) { setCornerPosition(t, {1, 1}, position); }
};

}
