/*
 * Makes rotations from angles, an axis or a direction, combines and blends them and reads the
 * angles back. The product with a vector, euler() and angleBetween() take a length of 1 for
 * granted; looking() and slerp() normalise what they return. A quaternion and its negative are the
 * same rotation, which is why the sign of a dot product is dropped or evened out below.
 */
#include "engine/base/Quat.h"

#include "engine/base/Maths.h"

namespace engine {

namespace {

float dot(const Quat& a, const Quat& b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }

// From 0 to below 360, also where rounding would give a hair less than nothing.
float positive(float degrees) {
    // Adds one turn at most, so it needs more than -360: -90 gives 270, while -0.00001 would round
    // to 360 and gives 0.
    float angle = degrees < 0 ? degrees + 360 : degrees;
    return std::abs(angle) < 1e-4f || angle > 360 - 1e-4f ? 0 : angle;
}

}

Quat Quat::fromEuler(Vec3 degrees) {
    // The rightmost factor acts first; euler() undoes just this order.
    return about({0, 1, 0}, degrees.y) * about({1, 0, 0}, degrees.x) * about({0, 0, 1}, degrees.z);
}

Quat Quat::about(Vec3 axis, float degrees) {
    // Half, because a quaternion acts twice on a vector: 90 degrees about z give z = w = 0.7071.
    float half = toRadians(degrees) / 2;
    Vec3 v = axis.normalised() * std::sin(half);
    return {v.x, v.y, v.z, std::cos(half)};
}

Quat Quat::looking(Vec3 direction, Vec3 up) {
    Vec3 z = direction.normalised();
    Vec3 x = cross(up, z).normalised();
    if (z == Vec3()) return {};
    if (x == Vec3()) x = {1, 0, 0}; // straight up or down
    Vec3 y = cross(z, x);

    // From the matrix with the columns x, y, z, by its largest part: the others may be too small to divide by.
    std::array<float, 4> parts{1 + x.x - y.y - z.z, 1 - x.x + y.y - z.z, 1 - x.x - y.y + z.z,
                               1 + x.x + y.y + z.z};
    // Each part is four times the square of one component, and the four add up to 4, so the
    // largest is at least about 1. Its neighbours carry the same factor, which normalised() takes
    // out: no turn gives (0, 0, 0, 4) and so w = 1.
    switch (std::max_element(parts.begin(), parts.end()) - parts.begin()) {
    case 0:
        return Quat(parts[0], x.y + y.x, z.x + x.z, y.z - z.y).normalised();
    case 1:
        return Quat(x.y + y.x, parts[1], y.z + z.y, z.x - x.z).normalised();
    case 2:
        return Quat(z.x + x.z, y.z + z.y, parts[2], x.y - y.x).normalised();
    default:
        return Quat(y.z - z.y, z.x - x.z, x.y - y.x, parts[3]).normalised();
    }
}

Vec3 Quat::euler() const {
    float sinX = 2 * (w * x - y * z);
    if (std::abs(sinX) > 0.999999f) { // straight up or down: only the sum of y and z is known
        float turn = 2 * std::atan2(y, w);
        return {positive(sinX > 0 ? 90 : -90), positive(deltaAngle(0, toDegrees(turn))), 0};
    }
    return {positive(toDegrees(std::asin(sinX))),
            positive(toDegrees(std::atan2(2 * (x * z + w * y), 1 - 2 * (x * x + y * y)))),
            positive(toDegrees(std::atan2(2 * (x * y + w * z), 1 - 2 * (x * x + z * z))))};
}

Quat Quat::normalised() const {
    float n = std::sqrt(dot(*this, *this));
    return n > 0 ? Quat(x / n, y / n, z / n, w / n) : Quat();
}

Quat operator*(const Quat& a, const Quat& b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
            a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

Vec3 operator*(const Quat& q, Vec3 v) {
    Vec3 axis{q.x, q.y, q.z};
    // The same as q * v * inverse, with two cross products instead of two full products.
    Vec3 side = 2 * cross(axis, v);
    return v + q.w * side + cross(axis, side);
}

Quat slerp(const Quat& a, const Quat& b, float t) {
    float cosine = dot(a, b);
    float sign = cosine < 0 ? -1 : 1;
    // Rounding can lift the cosine above 1, where acos gives NaN.
    float angle = std::acos(std::min(cosine * sign, 1.f));
    float share = t, rest = 1 - t;
    // For nearly equal rotations sin(angle) is too close to 0 to divide by; the plain shares do,
    // as the result is normalised.
    if (angle > 1e-3f) {
        share = std::sin(angle * t) / std::sin(angle);
        rest = std::sin(angle * (1 - t)) / std::sin(angle);
    }
    share *= sign;
    return Quat(a.x * rest + b.x * share, a.y * rest + b.y * share, a.z * rest + b.z * share,
                a.w * rest + b.w * share)
        .normalised();
}

float angleBetween(const Quat& a, const Quat& b) {
    return toDegrees(2 * std::acos(std::min(std::abs(dot(a, b)), 1.f)));
}

}
