// Tells when the player was moved to another focus group. IUserProfileController knows the present one.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

class IFocusGroupController {
public:
    virtual ~IFocusGroupController() = default;
    virtual Event<>& focusGroupChanged() = 0;
};

}
