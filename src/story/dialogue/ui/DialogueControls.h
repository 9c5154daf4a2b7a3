/*
 * Ties the dialogue panel template to SubtitleControls and gives the result its own description.
 */
#pragma once

#include "story/dialogue/ui/DialoguePanel.h"
#include "story/dialogue/ui/SubtitleControls.h"

namespace game {

class DialogueControls : public DialoguePanel<SubtitleControls> {
public:
    static void describe(Describe<DialogueControls>&);
};

}
