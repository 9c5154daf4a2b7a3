// Opens the game's page in the store of the device.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class GoToStore : public Scriptlet {
public:
    std::string marketURL, appstoreURL; // for one and the other kind of phone

    void onClick();

    static void describe(Describe<GoToStore>&);
};

}
