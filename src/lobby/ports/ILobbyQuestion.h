// What the player has to answer over the island before anything happens there. D::i finds it, if there is one.
#pragma once

#include "core/game.h"
#include "engine/base/Steplet.h"

namespace game {

class ILobbyQuestion {
public:
    virtual ~ILobbyQuestion() = default;
    virtual bool isOpen() const = 0; // there is no answer yet
    virtual Steplet ask() = 0;       // until there is one
};

}
