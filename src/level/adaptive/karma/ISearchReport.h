// What the search for new blocks has done in the level that is played, for the log. Found through the scene's registry.
#pragma once

#include "core/game.h"

namespace game {

class ISearchReport {
public:
    virtual ~ISearchReport() = default;
    // "at karma 2.5: 12 passes, 9 searches, 0 late answers, 2700 boards"
    virtual std::string searchReport() const = 0;
};

}
