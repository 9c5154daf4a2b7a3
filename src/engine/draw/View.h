// Where a camera puts the points of the world on the screen: a camera as it stands now, made ready for many points.
#pragma once

#include "engine/base/Affine.h"
#include "engine/base/Rect.h"

namespace engine {

class Camera;

class View {
public:
    explicit View(const Camera&);

    const Rect area; // the camera's part of the screen, in pixels
    const bool isOrthographic;

    float distance(Vec3 world) const; // along the view
    Vec3 toScreen(Vec3 world) const;  // z: that distance
    Vec3 toWorld(Vec3 screen) const;

    // Orthographic: pixels for a way in the world.
    Vec2 wayToScreen(Vec3 way) const { return fromWorld_.direction(way).xy() * pixels_; }

private:
    Affine toWorld_, fromWorld_; // the camera's space: x right, y up, z along the view
    float pixels_;               // for a unit; with perspective, at the distance 1
};

}
