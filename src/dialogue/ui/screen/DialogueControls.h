// The window in which people speak, with its lines and answers.
#pragma once

#include "dialogue/ui/screen/DialoguePanel.h"
#include "dialogue/ui/screen/SubtitleControls.h"

namespace game {

class DialogueControls : public DialoguePanel<SubtitleControls> {
public:
    static void describe(Describe<DialogueControls>&);
};

}
