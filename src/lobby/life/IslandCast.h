// Whom the story has brought to the island, and whom it has sent away. Known wherever the player is.
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "engine/base/Action.h"
#include "lobby/life/StorySpan.h"

namespace game {

class IslandCast : public SingletonAssetlet<IslandCast> {
public:
    struct Arrival : StorySpan {
        std::string name;
        int x = 0, y = 0;
        float angle = 180;
        static void describe(Describe<Arrival>&);
    };
    std::vector<Arrival> arrivals;

    bool isAway(const std::string& person) const; // for a while: they have been here, and will be again
    // Whether nobody who speaks in a conversation is away. What can be said later waits until then.
    static bool areAllHereFor(const std::string& talk);
    // A talk that only tells of something: without all who speak in it nothing is said, and what it leads to goes on.
    static void tell(const std::string& talk, Action<> done);

    static void describe(Describe<IslandCast>&);
};

}
