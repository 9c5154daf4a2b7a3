// A screen for conversations with plain pictures of those who speak.
#pragma once

#include "dialogue/spare/SimpleDialogueControls.h"
#include "dialogue/ui/screen/SceneDialogueUI.h"

namespace game {

class SimpleDialogueUI : public SceneDialogueUI {
public:
    SimpleDialogueControls dialogue;

    SimpleDialogueControls& dialogueControls() override { return dialogue; }

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<SimpleDialogueUI>&);
};

}
