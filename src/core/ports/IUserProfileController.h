// The player's profile, as far as the lower layers ask for it.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

class IUserProfileController {
public:
    virtual ~IUserProfileController() = default;
    virtual bool isInitialized() const = 0;       // the profile is loaded
    virtual Event<>& dataUpdated() = 0;           // also raised when it has been loaded
    virtual std::string focusGroupId() const = 0; // the build's default as long as the profile has none
    virtual void allowQuestFocusGroupChange() = 0;
};

}
