/*
 * Keeps the view on the map: the range of allowed middles shrinks as the zoom grows, and pulls
 * beyond it are damped.
 */
#include "lobby/camera/CameraRange.h"

namespace game {

void CameraRange::fitZoom() { maxZoom = std::max(minZoom, std::min(maxZoom, widest() - overshoot)); }

Rect CameraRange::centres(float zoom) const {
    Vec2 seen(2 * zoom * aspect, 2 * zoom);
    // A view larger than the map gives size 0, so clamping never meets reversed bounds.
    Vec2 size(std::max(map.width - seen.x, 0.f), std::max(map.height - seen.y, 0.f));
    return {map.centre() - size / 2, size};
}

Vec2 CameraRange::inside(Vec2 centre, float zoom) const {
    Rect range = centres(zoom);
    return {std::clamp(centre.x, range.x, range.max().x), std::clamp(centre.y, range.y, range.max().y)};
}

Vec2 CameraRange::pulled(Vec2 centre, float zoom) const {
    Vec2 edge = inside(centre, zoom), beyond = (centre - edge) / 3;
    // Pulled 0.9 over, the view moves 0.3; from 1.5 on it stays at 0.5.
    return edge +
           Vec2(std::clamp(beyond.x, -overshoot, overshoot), std::clamp(beyond.y, -overshoot, overshoot));
}

Vec2 CameraRange::pullOf(Vec2 seen, float zoom) const {
    Vec2 edge = inside(seen, zoom);
    return edge + (seen - edge) * 3;
}

}
