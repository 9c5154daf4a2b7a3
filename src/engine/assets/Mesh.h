// Triangles with a colour and a place in a texture at each corner.
#pragma once

#include "engine/base/Colour.h"
#include "engine/base/Described.h"
#include "engine/base/Vec3.h"

namespace engine {

struct Mesh {
    std::vector<Vec3> corners;
    std::vector<Colour> colours;     // one for each corner; none: white
    std::vector<Vec2> texturePoints; // likewise, 0..1 from the lower left; none: (0, 0)
    std::vector<int> triangles;      // three corners each

    static void describe(Describe<Mesh>&);
};

}
