// Leads from the island to the sky.
#pragma once

#include "lobby/panels/BaseLobbyIcon.h"

namespace game {

class DarkModeEventIcon : public BaseLobbyIcon {
public:
    Ref<SceneNode> signalArrow; // seen while there is something to light

    void onStart() override;
    static void describe(Describe<DarkModeEventIcon>&);
};

}
