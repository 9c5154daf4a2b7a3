// Lines and answers on a panel with an animator; they go after it has disappeared.
#pragma once

#include "dialogue/spare/VexelUIResponseMenuControls.h"
#include "dialogue/spare/VexelUISubtitleControls.h"
#include "dialogue/ui/base/AbstractDialogueUIControls.h"

namespace game {

// Holds both subtitle controls and the response menu as values and hands them to the base class
// through its getters. These return the concrete types, so VexelUIDialogueUI gets at labels and
// button templates without a cast.
class VexelUIDialogueControls : public AbstractDialogueUIControls, public AnimatedControls {
public:
    VexelUISubtitleControls npcSubtitleControls, pcSubtitleControls;
    VexelUIResponseMenuControls responseMenuControls;

    VexelUISubtitleControls& npcSubtitle() override { return npcSubtitleControls; }
    VexelUISubtitleControls& pcSubtitle() override { return pcSubtitleControls; }
    VexelUIResponseMenuControls& responseMenu() override { return responseMenuControls; }
    // Goes to the panel's animation; without the class name it would call itself.
    void showPanel() override { AnimatedControls::showPanel(); }
    void setActive(bool value) override;

    static void describe(Describe<VexelUIDialogueControls>&);
};

}
