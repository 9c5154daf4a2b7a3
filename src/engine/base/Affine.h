// Where the axes and the origin of one space lie in another: scale, then rotate, then move.
#pragma once

#include "engine/base/Quat.h"

namespace engine {

struct Affine {
    Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;

    static Affine make(Vec3 position, const Quat& rotation = {}, Vec3 scale = {1, 1, 1});

    Vec3 point(Vec3) const;
    Vec3 direction(Vec3) const; // without the origin
    Affine inverse() const;     // all zeros when an axis has no length

    friend Affine operator*(const Affine& outer, const Affine& inner);
};

}
