// The boost that a film brings before a level.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class AdvertisementPreingameBoostController : public Scriptlet {
public:
    std::vector<std::string> resourceNames; // one of them, drawn at the first question

    const std::string& resourceName();

    static void describe(Describe<AdvertisementPreingameBoostController>&);

private:
    std::string resourceName_;
};

}
