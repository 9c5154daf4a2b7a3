// Points at the settings, and opens from there where the player chooses a name.
#pragma once

#include "lobby/scenarios/BaseLobbyTutorial.h"

namespace game {

class ChangeProfileTutorial : public BaseLobbyTutorial {
public:
    Ref<SceneNode> firstHint;
    Ref<SceneNode> light; // falls on the gear, wherever it is

    void onHintComplete();
    void onBlockerClicked() { completeTutorial(); }

    void onFrame() override;
    static void describe(Describe<ChangeProfileTutorial>&);

protected:
    void startTutorial() override;
    void markTutorialAsCompleted(bool) override {} // the name says it
};

}
