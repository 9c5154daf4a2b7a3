// The same window in its plainest form.
#pragma once

#include "dialogue/spare/SimpleSubtitleControls.h"
#include "dialogue/ui/screen/DialoguePanel.h"

namespace game {

class SimpleDialogueControls : public DialoguePanel<SimpleSubtitleControls> {
public:
    static void describe(Describe<SimpleDialogueControls>&);
};

}
