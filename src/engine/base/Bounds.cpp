/*
 * Each operation on a point becomes one on a box with equal corners, so only the case of two boxes
 * is worked out.
 */
#include "engine/base/Bounds.h"

namespace engine {

void Bounds::add(Vec3 p) { add(Bounds{p, p}); }

void Bounds::add(const Bounds& b) {
    // Infinities lose here, so adding an empty box changes nothing.
    min = {std::min(min.x, b.min.x), std::min(min.y, b.min.y), std::min(min.z, b.min.z)};
    max = {std::max(max.x, b.max.x), std::max(max.y, b.max.y), std::max(max.z, b.max.z)};
}

bool Bounds::contains(Vec3 p) const { return overlaps({p, p}); }

bool Bounds::overlaps(const Bounds& b) const {
    return min.x <= b.max.x && b.min.x <= max.x && min.y <= b.max.y && b.min.y <= max.y && min.z <= b.max.z &&
           b.min.z <= max.z;
}

}
