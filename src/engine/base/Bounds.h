// A box along the axes. A new one is empty: it contains nothing, and adding a point makes it that point.
#pragma once

#include "engine/base/Vec3.h"

namespace engine {

struct Bounds {
    Vec3 min{INFINITY, INFINITY, INFINITY}, max{-INFINITY, -INFINITY, -INFINITY};

    bool isEmpty() const { return min.x > max.x; }
    Vec3 centre() const { return isEmpty() ? Vec3() : (min + max) / 2; }
    Vec3 size() const { return isEmpty() ? Vec3() : max - min; }

    void add(Vec3 point);
    void add(const Bounds&);
    bool contains(Vec3 point) const;    // edges included
    bool overlaps(const Bounds&) const; // touching counts

    friend bool operator==(const Bounds&, const Bounds&) = default;
};

}
