/*
 * Ties the dialogue panel template to SimpleSubtitleControls, with a description of its own for
 * the result.
 */
#pragma once

#include "story/dialogue/ui/DialoguePanel.h"
#include "story/dialogue/ui/SimpleSubtitleControls.h"

namespace game {

class SimpleDialogueControls : public DialoguePanel<SimpleSubtitleControls> {
public:
    static void describe(Describe<SimpleDialogueControls>&);
};

}
