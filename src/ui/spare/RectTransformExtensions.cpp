/*
 * Places a widget by its anchors or by one of its corners.
 */
#include "ui/spare/RectTransformExtensions.h"

#include "engine/scene/SceneNode.h"

namespace game {

void RectTransformExtensions::setPivotAndAnchors(UiRect& t, Vec2 point) {
    t.setPivot(point);
    t.setAnchorMin(point);
    t.setAnchorMax(point);
}

void RectTransformExtensions::setCornerPosition(UiRect& t, Vec2 corner, Vec2 position) {
    // The node's position is that of its pivot. Size {100, 40}, pivot {0.5, 0.5}, corner {0, 1}
    // and position {10, 20} give {60, 0}.
    Vec2 place = position + (t.pivot() - corner) * t.size();
    t.node()->setLocalPosition({place.x, place.y, t.node()->localPosition().z});
}

}
