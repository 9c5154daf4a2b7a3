// Conversations that serve the same purpose, of which any will do.
#pragma once

#include "core/game.h"
#include "engine/base/Random.h"

namespace game {

struct IsoAliveBarkGroup {
    std::string groupName;
    std::vector<std::string> conversationNames;
};

struct IsoAliveBarkSelector {
    std::vector<IsoAliveBarkGroup> barkGroups;

    // Empty, with an error in the log, when there is no such group or nothing in it.
    std::string getRandomConversationName(const std::string& groupName, Random& chance) const;
};

}
