// A screen for conversations whose panels come and go by triggers of their animators.
#pragma once

#include "dialogue/spare/VexelUIAlertControls.h"
#include "dialogue/spare/VexelUIDialogueControls.h"
#include "dialogue/ui/base/AbstractDialogueUI.h"
#include "dialogue/ui/base/QTEControls.h"

namespace game {

// Supplies the parts that AbstractDialogueUI works with. VexelUIRoot fills the place of the root
// with a show and hide that do nothing, because each panel below has its own animation.
// VexelUIDialogueUI owns the other parts and returns references to them, so the base class changes
// the same objects that are described as fields.
class VexelUIRoot : public AbstractUIRoot { // the panels move by themselves
public:
    void show() override {}
    void hide() override {}
};

class VexelUIDialogueUI : public AbstractDialogueUI {
public:
    VexelUIDialogueControls dialogue;
    // onCreate builds qtes_ from these.
    std::vector<Ref<SceneNode>> qteIndicators;
    VexelUIAlertControls alert;
    bool autoFocus = false; // selects the button that a key would press

    // The getters refer to members held by value, so the references last as long as the screen.
    AbstractUIRoot& uiRootControls() override { return root_; }
    VexelUIDialogueControls& dialogueControls() override { return dialogue; }
    AbstractUIQTEControls& qteControls() override { return qtes_; }
    AbstractUIAlertControls& alertControls() override { return alert; }

    void showSubtitle(std::shared_ptr<Subtitle> subtitle, bool firstSubtitleInConversation) override;
    void showResponses(std::shared_ptr<Subtitle> subtitle, const ConversationState::Responses& responses,
                       float timeout) override;
    void hideResponses() override;
    void showAlert(const std::string& message, float duration) override;
    void onContinue(bool isAutomatic) override;

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<VexelUIDialogueUI>&);

private:
    static void focus(const Ref<Button>& button);

    VexelUIRoot root_;
    // Built without indicators at first and replaced in onCreate.
    QTEControls qtes_;
};

}
