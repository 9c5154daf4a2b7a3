// Moves the camera to the thing that another scene wanted to be shown: see LobbyToLobbyPasser::focusTarget.
#pragma once

#include "lobby/scenarios/AbstractScenarioItem.h"

namespace game {

class FocusOnObjectScenarioItem : public AbstractScenarioItem {
public:
    bool checkCondition() override;
    void execute() override;
    static void describe(Describe<FocusOnObjectScenarioItem>&);
};

}
