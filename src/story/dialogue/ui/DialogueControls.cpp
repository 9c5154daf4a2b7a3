#include "story/dialogue/ui/DialogueControls.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(DialogueControls) {
    d.field("panel", &DialogueControls::panel);
    d.field("npcSubtitle", &DialogueControls::npcSubtitleControls);
    d.field("pcSubtitle", &DialogueControls::pcSubtitleControls);
    d.field("responseMenu", &DialogueControls::responseMenuControls);
}

void DialogueControls::setActive(bool value) {
    AbstractDialogueUIControls::setActive(value);
    DialogueUIControls::setControlActive(panel, value);
}

}
