// A straight line from a point on, as from a finger on the screen into the world.
#pragma once

#include "engine/base/Vec3.h"

namespace engine {

struct Ray {
    Vec3 origin, direction;

    Vec3 at(float distance) const { return origin + direction * distance; }
    // Where it meets the plane of all points with this z; its origin if it never does.
    Vec3 atZ(float z) const {
        float distance = direction.z == 0 ? -1 : (z - origin.z) / direction.z;
        return distance < 0 ? origin : at(distance);
    }
};

}
