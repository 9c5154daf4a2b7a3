// What is touched at a place: all hits, the nearest first; of those equally near the one drawn last.
#pragma once

#include "engine/draw/Collider.h"
#include "engine/draw/Ray.h"

namespace engine {

class Colliders {
public:
    static std::vector<Ref<Collider>> at(Vec2 world); // seen along the z axis
    static std::vector<Ref<Collider>> hit(const Ray& ray, unsigned layers = ~0u);
};

}
