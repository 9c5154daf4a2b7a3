// The language of the story's texts, which is the player's.
#pragma once

#include "core/game.h"

namespace game {

class DialogueLocalization {
public:
    // Its code, "ru"; empty for English, in which the story is written.
    static std::string language();
    static bool isDefaultLanguage() { return language().empty(); }
};

}
