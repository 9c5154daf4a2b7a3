// The safe in which gold gathers while the player wins levels, until it is bought. Its event registers it.
#pragma once

#include "core/game.h"

namespace game {

class IPiggyBank {
public:
    virtual ~IPiggyBank() = default;
    virtual int currentProgress() const = 0; // the gold in it
    virtual bool canBeOpened() const { return currentProgress() > 0; }
};

}
