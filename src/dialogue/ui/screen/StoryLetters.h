// The postcards of the story, for who wants to read them again.
#pragma once

#include "core/game.h"

namespace game {

struct StoryLetter {
    std::string picture; // of resources/story/postcards/
    std::string text;    // in the player's language

    // Those of the talks that can have been held, in their order, each picture once. What the player answered counts.
    static std::vector<StoryLetter> all();
};

}
