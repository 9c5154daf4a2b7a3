// Where the lobby camera may stand, so that the window never shows what lies beyond the map. Zoom is half the height
// that is seen, in world units.
#pragma once

#include "core/game.h"
#include "engine/base/Rect.h"

namespace game {

struct CameraRange {
    // How far a finger may pull the view over the edge, and the zoom over its limits.
    static constexpr float overshoot = 0.5f;

    Rect map; // of the world
    float minZoom = 1, maxZoom = 1;
    float aspect = 1; // of the window: width by height

    float widest() const { return std::max(minZoom, std::min(map.width / aspect, map.height) / 2); }
    // Lowers the largest zoom until the map fills the window at the widest pinch.
    void fitZoom();

    // Of the views that lie within the map; where none does, the map's middle counts.
    Rect centres(float zoom) const;
    Vec2 inside(Vec2 centre, float zoom) const;

    // Beyond the edge a pull moves the view by a third of its length.
    Vec2 pulled(Vec2 centre, float zoom) const;
    Vec2 pullOf(Vec2 seen, float zoom) const; // the way back: which pull leads there
};

}
