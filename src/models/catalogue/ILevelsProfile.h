// What the player's profile knows that decides about levels. Found through the service registry; without one the
// player is new and in the build's default group.
#pragma once

#include "core/util/DateTime.h"

namespace game {

class ILevelsProfile {
public:
    virtual ~ILevelsProfile() = default;
    virtual int levelsFocusGroup() const = 0;
    virtual int levelsAvailable() const = 0; // how many levels that group may play
    virtual int lostAttempts(const std::string& levelTitle, const std::string& episodeName) const = 0;
    virtual int recentLosses(int attempts) const = 0;         // among so many latest ones
    virtual std::optional<DateTime> lastPurchase() const = 0; // UTC
};

}
