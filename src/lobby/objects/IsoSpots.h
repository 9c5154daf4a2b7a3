// Where people stand at a thing of the island, and where they sit. The spots move with it.
#pragma once

#include "dialogue/IsoActionSequence.h"
#include "engine/base/Vec2.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class IsoAlive;
class IsoFieldObject;

class IsoSpots : public Scriptlet {
public:
    struct Spot {
        // In tiles; in scenes from the thing's own place. Of a seat it is the point where they sit.
        Vec2 place;
        float looks = 0;       // the heading of who is there
        bool isBehind = false; // of a seat: the thing hides part of who sits there
        float height = 0;      // likewise, in tiles; up there nobody sits without being told to

        // To walk there; `gait` may be "run".
        IsoActionSequence way(const std::string& personName, const std::string& goalName,
                              const std::string& gait) const;
        static void describe(Describe<Spot>&);
    };
    std::vector<Spot> stands, seats;

    // The nearest one for that person where nobody else stands or will stand.
    static std::optional<Spot> freeSpotAt(const IsoFieldObject& object, const IsoAlive& person);
    // A free tile at its side, from where nobody hides it and where neither it nor another thing hides them; before or
    // behind it only when there is none.
    static std::optional<Spot> freeSpotBeside(
        const IsoFieldObject& object, const IsoAlive& person,
        const std::vector<Vec2>& promised = {}); // to others who aren't there yet
    // The nearest free one within so many steps along the tiles. What is a ruin has no seats yet.
    static std::optional<Spot> freeSeatNear(const IsoAlive& person, float farthest = 4);
    static std::optional<Spot> freeSeatAt(const IsoFieldObject& object,
                                          const IsoAlive& person); // the first one
    // The tile from which somebody sits down there.
    static std::optional<Spot> beforeSeat(const Spot& seat, const IsoAlive& person);

    static Vec2 middleOf(const IsoFieldObject& object);
    static float headingTo(Vec2 from, Vec2 to); // both in tiles
    static void describe(Describe<IsoSpots>&);
};

}
