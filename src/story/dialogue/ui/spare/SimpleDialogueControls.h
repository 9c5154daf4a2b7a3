/*
 * Ties the panel template from the screen folder to the SimpleSubtitleControls of this one.
 */
#pragma once

#include "story/dialogue/ui/screen/DialoguePanel.h"
#include "story/dialogue/ui/spare/SimpleSubtitleControls.h"

namespace game {

class SimpleDialogueControls : public DialoguePanel<SimpleSubtitleControls> {
public:
    static void describe(Describe<SimpleDialogueControls>&);
};

}
