// Points at the settings, and opens from there where the player chooses a name.
#pragma once

#include "lobby/scenarios/BaseLobbyTutorial.h"

namespace game {

class ChangeProfileTutorial : public BaseLobbyTutorial {
public:
    Ref<SceneNode> firstHint;

    void onHintComplete();
    void onBlockerClicked() { completeTutorial(); }

    static void describe(Describe<ChangeProfileTutorial>&);

protected:
    void startTutorial() override;
    void markTutorialAsCompleted(bool) override {} // the name says it
};

}
