/*
 * Opens and closes the conversation's panel together with its contents, which are switched on
 * before it appears and off after it has gone.
 */
#include "dialogue/spare/VexelUIDialogueControls.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(VexelUIDialogueControls) {
    describePanel(d);
    d.field("npcSubtitle", &VexelUIDialogueControls::npcSubtitleControls);
    d.field("pcSubtitle", &VexelUIDialogueControls::pcSubtitleControls);
    d.field("responseMenu", &VexelUIDialogueControls::responseMenuControls);
}

void VexelUIDialogueControls::setActive(bool value) {
    // The contents are switched off in the callback; done at once, they would vanish while the
    // panel is still moving.
    if (!value) return hidePanel({panel.get(), [this] { AbstractDialogueUIControls::setActive(false); }});
    AbstractDialogueUIControls::setActive(true);
    showPanel();
}

}
