/*
 * Ties the panel template of this folder to its SubtitleControls, and declares a separate
 * description.
 */
#pragma once

#include "story/dialogue/ui/screen/DialoguePanel.h"
#include "story/dialogue/ui/screen/SubtitleControls.h"

namespace game {

class DialogueControls : public DialoguePanel<SubtitleControls> {
public:
    static void describe(Describe<DialogueControls>&);
};

}
