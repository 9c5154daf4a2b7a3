/*
 * Connects the parts of the plain conversation screen and drives its response menu in each frame.
 */
#include "dialogue/spare/SimpleDialogueUI.h"

namespace game {

DESCRIBE(SimpleDialogueUI) {
    d.base<SceneDialogueUI>();
    d.field("dialogue", &SimpleDialogueUI::dialogue);
}

void SimpleDialogueUI::onCreate() {
    SceneDialogueUI::onCreate();
    // The menu keeps a pointer into dialogue, so that member must stay in its place while the menu
    // uses it.
    dialogue.responseMenu().reminder = &dialogue.npcSubtitle();
    setupContinueButton(dialogue.npcSubtitle().continueButton);
    setupContinueButton(dialogue.pcSubtitle().continueButton);
}

void SimpleDialogueUI::onFrame() {
    SceneDialogueUI::onFrame();
    dialogue.responseMenu().update();
}

}
