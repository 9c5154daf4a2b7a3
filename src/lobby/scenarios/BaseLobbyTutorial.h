// A lesson that is remembered with the player's progress: it is done as soon as the player has a name.
#pragma once

#include "lobby/scenarios/AbstractLobbyTutorial.h"

namespace game {

class BaseLobbyTutorial : public AbstractLobbyTutorial {
public:
    static constexpr const char* completedPref = "name";

    bool isTutorialCompleted() const override;
    static void describe(Describe<BaseLobbyTutorial>&);

protected:
    void markTutorialAsCompleted(bool isCompleted) override;
};

}
