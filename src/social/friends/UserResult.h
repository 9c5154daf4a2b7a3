// How far a friend is.
#pragma once

#include "core/ports/ISocialUser.h"

namespace game {

struct UserResult {
    int level = 0;        // the levels won
    std::string uid;      // in the social network
    bool isStuck = false; // in the same level for days
    SocialUserPtr user = {};

    static UserResult fromJSON(const JSONNode& record); // throws when something is missing or can't be
};
using UserResults = std::vector<UserResult>;

// The best of a friend in one level.
struct UserLevelResult {
    int score = 0; // the moves that were left
    int stars = 0;
    std::string uid;
    SocialUserPtr user = {};

    static UserLevelResult fromJSON(const JSONNode& record); // likewise
};
using UserLevelResults = std::vector<UserLevelResult>;

}
