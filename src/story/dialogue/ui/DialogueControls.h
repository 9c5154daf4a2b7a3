#pragma once

#include "story/dialogue/ui/AbstractDialogueUIControls.h"
#include "story/dialogue/ui/ResponseMenuControls.h"
#include "story/dialogue/ui/SubtitleControls.h"

namespace game {

// The story's lines and answers, on one panel.
class DialogueControls : public AbstractDialogueUIControls {
public:
    Ref<SceneNode> panel; // what stands behind everything
    SubtitleControls npcSubtitleControls, pcSubtitleControls;
    ResponseMenuControls responseMenuControls;

    SubtitleControls& npcSubtitle() override { return npcSubtitleControls; }
    SubtitleControls& pcSubtitle() override { return pcSubtitleControls; }
    ResponseMenuControls& responseMenu() override { return responseMenuControls; }
    void showPanel() override { DialogueUIControls::setControlActive(panel, true); }
    void setActive(bool value) override;

    static void describe(Describe<DialogueControls>&);
};

}
