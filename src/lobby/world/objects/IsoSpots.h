// Where people stand at a thing of the island, and where they sit. The spots move with it.
#pragma once

#include "lobby/world/objects/IsoAlive.h"

namespace game {

class IsoSpots : public Scriptlet {
public:
    struct Spot {
        Vec2 place;      // in tiles; in scenes from the thing's own place
        float looks = 0; // the heading of who is there
        static void describe(Describe<Spot>&);
    };
    std::vector<Spot> stands, seats;

    // The nearest one for that person where nobody else stands or will stand. A thing without spots, or a person, is
    // looked at from the side.
    static std::optional<Spot> freeSpotAt(const IsoFieldObject& object, const IsoAlive& person);

    static Vec2 middleOf(const IsoFieldObject& object);
    static float headingTo(Vec2 from, Vec2 to); // both in tiles
    static void describe(Describe<IsoSpots>&);
};

}
