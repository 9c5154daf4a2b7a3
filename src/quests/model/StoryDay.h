// The day that the story is at: the last one of which a quest has begun.
#pragma once

#include "dialogue/database/Location.h"

namespace game {

struct StoryDay {
    std::shared_ptr<parlivo::Location> location; // absent when the story has no such day
    int progress = 0;                            // per cent: what its quests add that are over

    std::string card() const; // its postcard, a large picture: whoever shows it loads it before

    static StoryDay current();
    // All whose quests have come to their end, or wait for it in the list of tasks.
    static std::vector<std::shared_ptr<parlivo::Location>> full();
};

}
