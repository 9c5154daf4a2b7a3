// What the screens of a scene share: a root that is switched off, a message, signs, and a picture over everything.
#pragma once

#include "dialogue/ui/base/AbstractDialogueUI.h"
#include "dialogue/ui/base/QTEControls.h"
#include "dialogue/ui/screen/AlertControls.h"
#include "dialogue/ui/screen/DialogueUIRoot.h"
#include "engine/ui/Image.h"
#include "ui/bundles/AssetReference.h"

namespace game {

class SceneDialogueUI : public AbstractDialogueUI {
public:
    Ref<Image> backTextureDialogue; // a picture of the story over the whole screen
    Ref<SceneNode> uiRoot;          // none: the first child
    Ref<SceneNode> nextButton;      // shows that the game waits for a tap
    std::vector<Ref<SceneNode>> qteIndicators;
    AlertControls alert;
    bool deactivateUIRootWhenHidden = true;

    bool isDisplayed() const { return root_ && root_->isDisplayed(); } // also while it leaves

    AbstractUIRoot& uiRootControls() override { return *root_; }
    AbstractUIQTEControls& qteControls() override { return qtes_; }
    AbstractUIAlertControls& alertControls() override { return alert; }

    void open() override;
    void close() override;
    void hide() override;
    void showSubtitle(std::shared_ptr<Subtitle> subtitle, bool firstSubtitleInConversation) override;
    void hideSubtitle(std::shared_ptr<Subtitle> subtitle) override;
    void showResponses(std::shared_ptr<Subtitle> subtitle, const ConversationState::Responses& responses,
                       float timeout) override;
    void showAlert(const std::string& message, float duration) override;
    void showContinueButton(bool isShown) override;
    void onContinue(bool isAutomatic) override;

    // A blueprint is a picture that lives. False, with an error in the log, when there is none of that name.
    bool setBack(const std::string& pictureName) override;
    void unsetBack() override;

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<SceneDialogueUI>&);

protected:
    void setupContinueButton(const Ref<Button>& button);

private:
    Steplet showPicture(AssetReference picture);
    void fadeOutAlert();
    void onLanguageChanged();

    std::optional<DialogueUIRoot> root_;
    QTEControls qtes_;
    Ref<SceneNode> livingPicture_;
    Steplet loadingPicture_;
    Steplet fadingOut_; // of the message
    bool isTyping_ = false, isContinueAwaited_ = false;
};

}
