#include "engine/draw/Painter.h"

namespace engine {

void Painter::fill(const Rect& area, Ink ink) {
    Vec2 min = area.min(), max = area.max();
    MeshCorner corners[] = {
        {min, {}, ink}, {{max.x, min.y}, {}, ink}, {max, {}, ink}, {{min.x, max.y}, {}, ink}};
    constexpr int triangles[] = {0, 1, 2, 0, 2, 3};
    draw(nullptr, corners, triangles);
}

}
