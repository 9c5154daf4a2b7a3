/*
 * Finds where a person can stand at a thing and which way they then look. Prepared stands are
 * tried first, and the free one nearest to the person wins. If none is free, the nearest free tile
 * around the thing's middle serves, facing that middle.
 */
#include "lobby/world/objects/IsoSpots.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Maths.h"
#include "lobby/world/objects/IsoFieldController.h"

namespace game {

DESCRIBE(IsoSpots::Spot) {
    d.field("place", &IsoSpots::Spot::place);
    d.field("looks", &IsoSpots::Spot::looks);
}
DESCRIBE(IsoSpots) {
    d.base<Scriptlet>();
    d.field("stands", &IsoSpots::stands);
    d.field("seats", &IsoSpots::seats);
}

// A thing of 3 by 2 tiles at (4, 5) has its middle at (5, 5.5), since positions name tile middles.
Vec2 IsoSpots::middleOf(const IsoFieldObject& object) {
    auto iso = object.isoObject();
    bool isThing = iso && object.occupyTiles(); // a person's place is the middle of their tile
    return object.isoPosition() + (isThing ? Vec2(iso->size.x - 1, iso->size.y - 1) * 0.5f : Vec2());
}

// The way (1, 0) gives 45 and (0, 1) gives 315. Adding 360 before fmod keeps the result from 0 to
// below 360.
float IsoSpots::headingTo(Vec2 from, Vec2 to) {
    Vec2 way = to - from;
    return std::fmod(45 - toDegrees(std::atan2(way.y, way.x)) + 360, 360.f);
}

std::optional<IsoSpots::Spot> IsoSpots::freeSpotAt(const IsoFieldObject& object, const IsoAlive& person) {
    auto& tiles = S::di<IsoFieldController>()->tiles();
    auto isFree = [&](TileLight tile) { return tiles.isFree(tile) && !person.isTakenByAnother(tile); };
    std::vector<Spot> free;
    if (auto spots = object.node()->get<IsoSpots>())
        for (Spot spot : spots->stands) {
            spot.place = spot.place + object.isoPosition();
            if (isFree(FieldTiles::tileAt(spot.place))) free.push_back(spot);
        }
    if (!free.empty())
        return *std::ranges::min_element(free, {},
                                         [&](const Spot& spot) { return person.isoDistanceTo(spot.place); });
    Vec2 middle = middleOf(object);
    auto beside = tiles.findNearest(middle, isFree);
    if (!beside) return {};
    Vec2 place(float(beside->x), float(beside->y));
    return Spot{place, headingTo(place, middle)};
}

}
