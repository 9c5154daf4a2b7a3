/*
 * Finds the enabled colliders on the wanted layers that a ray meets, nearest first. The ray is
 * brought into each node's space, where the shape lies at z 0, and contains() judges the point
 * where it crosses that plane. at() uses the same way with a ray along z.
 */
#include "engine/draw/Colliders.h"

#include "engine/draw/Drawable.h"
#include "engine/scene/Scenes.h"

namespace engine {

std::vector<Ref<Collider>> Colliders::at(Vec2 world) { return hit({Vec3(world, -1e6f), {0, 0, 1}}); }

std::vector<Ref<Collider>> Colliders::hit(const Ray& ray, unsigned layers) {
    struct Hit {
        Ref<Collider> collider;
        float distance;
        std::pair<int, int> sorting;
    };
    std::vector<Hit> hits;
    auto all = Scenes::findAll<Collider>(); // in tree order
    for (auto collider = all.rbegin(); collider != all.rend(); ++collider) {
        SceneNode& node = *(*collider)->node();
        if (!(*collider)->isEnabled() || node.layer < 0 || !(layers >> (node.layer & 31) & 1)) continue;
        Affine toLocal = node.world().inverse();
        Vec3 start = toLocal.point(ray.origin), way = toLocal.direction(ray.direction);
        // The direction isn't normalised after the change of space, so distances of differently
        // scaled nodes compare. A ray parallel to the plane gets -1 and is skipped.
        float distance = way.z == 0 ? -1 : -start.z / way.z;
        if (distance < 0 || !(*collider)->contains((start + way * distance).xy())) continue;
        auto drawn = node.get<Drawable>();
        hits.push_back({*collider, distance, drawn ? drawn->sorting() : std::pair(0, 0)});
    }
    // Being stable, it leaves full ties in reverse tree order, the later node first.
    std::ranges::stable_sort(hits, [](const Hit& a, const Hit& b) {
        return a.distance != b.distance ? a.distance < b.distance : a.sorting > b.sorting;
    });
    std::vector<Ref<Collider>> colliders;
    for (const Hit& hit : hits) colliders.push_back(hit.collider);
    return colliders;
}

}
