#pragma once

#include "story/dialogue/database/Location.h"

namespace game {

// The day that the story is at: the last one of which a quest has begun.
struct StoryDay {
    std::shared_ptr<parlivo::Location> location; // absent when the story has no such day
    int progress = 0;                            // per cent: what its quests add that are over

    static StoryDay current();
};

}
