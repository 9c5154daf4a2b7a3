/*
 * Builds, applies, inverts and chains transforms that are stored as three axes and an origin.
 * point() is direction() plus the origin, and the product sends the inner axes and origin through
 * the outer transform, so the inner one acts first.
 */
#include "engine/base/Affine.h"

namespace engine {

Affine Affine::make(Vec3 position, const Quat& q, Vec3 scale) {
    return {q * Vec3(scale.x, 0, 0), q * Vec3(0, scale.y, 0), q * Vec3(0, 0, scale.z), position};
}

Vec3 Affine::point(Vec3 p) const { return direction(p) + origin; }

Vec3 Affine::direction(Vec3 p) const { return x * p.x + y * p.y + z * p.z; }

Affine Affine::inverse() const {
    Vec3 a = cross(y, z), b = cross(z, x), c = cross(x, y); // rows of the inverse, times the volume
    float volume = dot(x, a);
    float scale = volume == 0 ? 0 : 1 / volume;
    a *= scale, b *= scale, c *= scale;
    Affine result{{a.x, b.x, c.x}, {a.y, b.y, c.y}, {a.z, b.z, c.z}, {}};
    // The inverse must bring the old origin back to zero, so its axes have to be set before this.
    result.origin = -result.direction(origin);
    return result;
}

Affine operator*(const Affine& outer, const Affine& inner) {
    return {outer.direction(inner.x), outer.direction(inner.y), outer.direction(inner.z),
            outer.point(inner.origin)};
}

}
