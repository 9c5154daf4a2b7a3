// Who takes part in a bark as things are now: some lines are said only when a quest is done.
#pragma once

#include "core/game.h"

namespace game {

namespace parlivo {
class Conversation;
class DialogueDatabase;
}

struct BarkCast {
    BarkCast(const parlivo::DialogueDatabase& story, const parlivo::Conversation& bark);

    std::vector<std::string> names; // whoever begins comes first
    bool isSpoken = false;          // somebody says something
};

}
