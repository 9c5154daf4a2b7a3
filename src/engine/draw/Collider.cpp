/*
 * Tells whether a point in the node's own space lies in a box, a capsule or a polygon. The box
 * moves its rectangle by the offset; the other two take the offset off the point and then test
 * around zero.
 */
#include "engine/draw/Collider.h"

namespace engine {

DESCRIBE(Collider) {
    d.base<Scriptlet>();
    d.field("offset", &Collider::offset);
}
DESCRIBE(BoxCollider) {
    d.base<Collider>();
    d.field("size", &BoxCollider::size);
}
DESCRIBE(CapsuleCollider) {
    d.base<Collider>();
    d.field("size", &CapsuleCollider::size);
}
DESCRIBE(PolygonCollider) {
    d.base<Collider>();
    d.field("points", &PolygonCollider::points);
}

bool BoxCollider::contains(Vec2 local) const { return Rect(offset - size / 2, size).contains(local); }

bool CapsuleCollider::contains(Vec2 local) const {
    Vec2 place = local - offset;
    float radius = std::min(size.x, size.y) / 2;
    // A size of 1 by 2 gives radius 0.5 and reach (0, 0.5), so the centres lie half a unit above
    // and below.
    Vec2 reach(size.x / 2 - radius, size.y / 2 - radius); // of the line between the two centres
    Vec2 nearest(std::clamp(place.x, -reach.x, reach.x), std::clamp(place.y, -reach.y, reach.y));
    return distance(place, nearest) <= radius;
}

// Inside is where a line to the right crosses the outline an odd number of times.
bool PolygonCollider::contains(Vec2 local) const {
    Vec2 place = local - offset;
    bool isInside = false;
    for (size_t i = 0; i < points.size(); i++) {
        Vec2 a = points[i], b = points[i + 1 < points.size() ? i + 1 : 0];
        // Counting only one end as above makes a shared corner count once, and level edges never
        // reach the division.
        if ((a.y > place.y) != (b.y > place.y) && place.x < a.x + (place.y - a.y) * (b.x - a.x) / (b.y - a.y))
            isInside = !isInside;
    }
    return isInside;
}

}
