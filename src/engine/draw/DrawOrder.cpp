/*
 * Flattens the active scene trees into one list of drawables, each with the state that the groups
 * above it have left, then picks and sorts pointers into that list for one camera at a time.
 * collect() has to run before seenBy(), and the pointers seenBy() gives out hold only until the
 * next collect(), which empties the list. Distances are written into the shared items, so they are
 * those of the camera that asked last.
 */
#include "engine/draw/DrawOrder.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Cover.h"
#include "engine/draw/View.h"
#include "engine/scene/World.h"

namespace engine {

void DrawOrder::collect() {
    items_.clear();
    World& world = World::current();
    for (auto* trees : {&world.roots, &world.kept})
        for (SceneNode* root : *trees) collect(*root, {});
}

void DrawOrder::collect(SceneNode& node, DrawState state) {
    if (!node.isActiveInTree()) return;
    // All groups of a node act before its drawables copy the state, so the order of the parts
    // doesn't matter.
    for (Scriptlet* part : node.parts())
        if (auto* group = componentAs<DrawGroup>(part); group && part->isEnabled()) group->change(state);
    for (Scriptlet* part : node.parts()) {
        auto* thing = componentAs<Drawable>(part);
        if (!thing || !part->isEnabled()) continue;
        auto sorting = thing->sorting();
        bool isPlain = state.isInCanvas && sorting == std::pair(0, 0);
        items_.push_back({thing, part, &node, state, isPlain});
        if (!isPlain) items_.back().state.sorting = sorting;
    }
    for (SceneNode* child : node.children()) collect(*child, state);
}

std::vector<const DrawOrder::Item*> DrawOrder::seenBy(const Camera& camera, const View& view) {
    std::vector<const Item*> seen;
    for (Item& item : items_) {
        if (!camera.sees(item.node->layer)) continue;
        item.distance = view.distance(item.node->world().origin);
        seen.push_back(&item);
    }
    // At equal sorting, what keeps tree order is drawn over what doesn't; the latter goes from far
    // to near. Full ties stay in tree order, because the sort is stable.
    std::ranges::stable_sort(seen, [](const Item* a, const Item* b) {
        if (a->state.sorting != b->state.sorting) return a->state.sorting < b->state.sorting;
        if (a->keepsTreeOrder != b->keepsTreeOrder) return b->keepsTreeOrder;
        return !a->keepsTreeOrder && a->distance > b->distance;
    });
    auto hidesAll = [](const Item* item) {
        auto* cover = componentAs<Cover>(item->part);
        return cover && item->state.alpha >= 1 && !item->state.clip && cover->hidesAll();
    };
    auto highest = std::find_if(seen.rbegin(), seen.rend(), hidesAll);
    // base() is one past the cover found, so the cover itself stays: if it has index 2, items 0
    // and 1 go.
    if (highest != seen.rend()) seen.erase(seen.begin(), highest.base() - 1);
    return seen;
}

Rect DrawOrder::areaOf(const DrawState::Clip* clip, const View& view) {
    Rect area = view.area;
    for (; clip; clip = clip->outer.get()) {
        Vec2 a = view.toScreen(clip->place.point(clip->area.min())).xy();
        Vec2 b = view.toScreen(clip->place.point(clip->area.max())).xy();
        Vec2 min(std::max(area.x, std::min(a.x, b.x)), std::max(area.y, std::min(a.y, b.y)));
        Vec2 max(std::min(area.max().x, std::max(a.x, b.x)), std::min(area.max().y, std::max(a.y, b.y)));
        // Without overlap the size becomes 0, not negative: 0 to 10 cut with 20 to 30 gives a
        // width of 0.
        area = {min, {std::max(max.x - min.x, 0.f), std::max(max.y - min.y, 0.f)}};
    }
    return area;
}

}
