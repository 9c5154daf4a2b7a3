// A screen whose people say their lines in bubbles of their own.
#pragma once

#include "dialogue/spare/VexelUIDialogueUI.h"

namespace game {

class VexelUIBarkSubtitleDialogueUI : public VexelUIDialogueUI {
public:
    void showSubtitle(std::shared_ptr<Subtitle> subtitle, bool firstSubtitleInConversation) override;
    static void describe(Describe<VexelUIBarkSubtitleDialogueUI>&);
};

}
