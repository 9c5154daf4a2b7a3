/*
 * Hands each line to the bubble below its speaker's node and hides the answers. If no bubble is
 * found, the text goes to the log as an error.
 */
#include "dialogue/spare/VexelUIBarkSubtitleDialogueUI.h"

#include "core/log/DebugConsole.h"
#include "dialogue/lines/IBarkUI.h"

namespace game {

DESCRIBE(VexelUIBarkSubtitleDialogueUI) { d.base<VexelUIDialogueUI>(); }

void VexelUIBarkSubtitleDialogueUI::showSubtitle(std::shared_ptr<Subtitle> subtitle, bool) {
    auto speaker = subtitle->speakerInfo ? subtitle->speakerInfo->transform : nullptr;
    // Inactive nodes are searched too, so a bubble that is switched off between remarks is still
    // found.
    auto bubble = speaker ? speaker->inChildren<IBarkUI>(Inactive::Include) : Ref<IBarkUI>();
    if (bubble)
        bubble->bark(subtitle);
    else
        DebugConsole::log("Null bark UI: " + subtitle->formattedText.text, LogType::Error);
    hideResponses();
}

}
