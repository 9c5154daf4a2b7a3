/*
 * Converts between isometric tiles and flat world coordinates, and late in each frame gives the
 * nodes of active IsoObjects a z by which they are drawn from back to front. onLateFrame() gathers
 * a box for each object, stops if all are as they were last time, and otherwise lets
 * farthestFirst() order them and writes the depths. Since boxes are compared in pairs, the cost of
 * ordering grows with the square of their number.
 */
#include "engine/draw/IsoWorld.h"

#include "engine/base/Maths.h"
#include "engine/device/Input.h"
#include "engine/draw/Camera.h"
#include "engine/draw/IsoObject.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

constexpr float depthStep = 0.1f;

}

DESCRIBE(IsoWorld) {
    d.base<Scriptlet>().order(1000); // after all that moves things
    d.field("tileAngle", &IsoWorld::tileAngle);
    d.field("tileSize", &IsoWorld::tileSize);
    d.field("tileHeight", &IsoWorld::tileHeight);
}

// With the default values (1, 0, 0) lands at about (0.87, 0.5) and (1, 1, 0) at (0, 1).
Vec2 IsoWorld::toScreen(Vec3 iso) const {
    float angle = toRadians(tileAngle);
    return {(iso.x - iso.y) * std::cos(angle) * tileSize,
            (iso.x + iso.y) * std::sin(angle) * tileSize + iso.z * tileHeight};
}

// Undoes toScreen(): `across` is x - y and `away` is x + y, so half their sum is x and half their
// difference y. Neither tileSize nor the angle's sine or cosine may be 0.
Vec3 IsoWorld::toIso(Vec2 screen, float z) const {
    float angle = toRadians(tileAngle);
    float across = screen.x / (std::cos(angle) * tileSize);
    float away = (screen.y - z * tileHeight) / (std::sin(angle) * tileSize);
    return {(away + across) / 2, (away - across) / 2, z};
}

Vec3 IsoWorld::pointer(float z) const {
    auto camera = Camera::main();
    return camera ? toIso(camera->ray(Input::pointer()).atZ(0).xy(), z) : Vec3(0, 0, z);
}

void IsoWorld::onLateFrame() {
    const auto& components = World::current().components();
    size_t type = Type::of<IsoObject>().index();
    std::vector<Box> boxes;
    if (type < components.size())
        for (Scriptlet* part : components[type]) {
            if (!part->isActive()) continue;
            auto* object = static_cast<IsoObject*>(part);
            Vec3 at = object->position();
            boxes.push_back({object, at, at + object->size, object->node()->position().z});
        }
    // The nodes' z is compared too, so a z that was changed elsewhere is also put right.
    if (boxes == last_) return;

    std::vector<Box> ordered = farthestFirst(boxes);
    for (size_t i = 0; i < ordered.size(); i++) {
        auto node = ordered[i].object->node();
        Vec3 place = node->position();
        // The last one is the nearest and gets 0: three objects get 0.2, 0.1 and 0.
        place.z = float(ordered.size() - 1 - i) * depthStep;
        node->setPosition(place);
    }
    // The new depths have to go into what is remembered, or the next frame would see a difference
    // and order everything again.
    for (Box& box : boxes) box.z = box.object->node()->position().z;
    last_ = std::move(boxes);
}

bool IsoWorld::Box::liesBehind(const Box& near) const {
    constexpr float touching = 1e-4f;
    // Boxes that share a face count as apart in spite of rounding: x from 1 to 2 lies behind x
    // from 0 to 1.
    return min.x >= near.max.x - touching || min.y >= near.max.y - touching || max.z <= near.min.z + touching;
}

// Each as soon as nothing that lies behind it is left. Where boxes lie behind each other in a ring, the one with the
// fewest behind it goes first.
std::vector<IsoWorld::Box> IsoWorld::farthestFirst(std::vector<Box> boxes) {
    // A lower index now means farther away, which isFirst() relies on for its ties.
    std::ranges::stable_sort(boxes, std::ranges::greater(), &Box::farness);
    std::vector<int> behind(boxes.size()); // how many are left behind each; below 0: it has been taken
    auto isFirst = [&](size_t i, size_t j) {
        bool lies = boxes[i].liesBehind(boxes[j]), isOther = boxes[j].liesBehind(boxes[i]);
        return lies != isOther ? lies : i < j; // if both or neither, their middles decide
    };
    for (size_t i = 0; i < boxes.size(); i++)
        for (size_t j = i + 1; j < boxes.size(); j++) behind[isFirst(i, j) ? j : i]++;

    std::vector<Box> ordered;
    while (ordered.size() < boxes.size()) {
        size_t next = boxes.size();
        // Stops at the first box with nothing left behind it, the farthest such one. Only in a
        // ring does it look at all and take the lowest count.
        for (size_t i = 0; i < boxes.size() && (next == boxes.size() || behind[next] > 0); i++)
            if (behind[i] >= 0 && (next == boxes.size() || behind[i] < behind[next])) next = i;
        ordered.push_back(boxes[next]);
        behind[next] = -1;
        for (size_t i = 0; i < boxes.size(); i++)
            if (behind[i] > 0 && isFirst(next, i)) behind[i]--;
    }
    return ordered;
}

}
