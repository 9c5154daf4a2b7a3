// The same window in its plainest form.
#pragma once

#include "dialogue/ui/screen/DialoguePanel.h"
#include "dialogue/ui/spare/SimpleSubtitleControls.h"

namespace game {

class SimpleDialogueControls : public DialoguePanel<SimpleSubtitleControls> {
public:
    static void describe(Describe<SimpleDialogueControls>&);
};

}
