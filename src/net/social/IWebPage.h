// The page around the game, in a build for browsers. Other builds have none.
#pragma once

#include "core/game.h"
#include "engine/base/Steplet.h"

namespace game {

class IWebPage {
public:
    virtual ~IWebPage() = default;

    // Tells the game server the player's id, now and whenever it changes.
    virtual Steplet subscribeToUserID() = 0;
    // Raises the event that tells from which advertisement the player has come.
    virtual Steplet loadWebAttribution() = 0;
};

}
