// The screen on which the people of the story talk; its template is Widgets/Conversation.
#pragma once

#include "story/dialogue/ui/AbstractDialogueUI.h"
#include "story/dialogue/ui/AlertControls.h"
#include "story/dialogue/ui/DialogueControls.h"
#include "story/dialogue/ui/DialogueUIRoot.h"
#include "story/dialogue/ui/QTEControls.h"
#include "story/dialogue/ui/SpeakerVoice.h"

namespace game {

class DialogueUI : public AbstractDialogueUI {
public:
    Ref<Image> backTextureDialogue; // a picture of the story over the whole screen
    std::string showBlobSound;      // heard when a conversation begins
    Ref<SceneNode> uiRoot;          // none: the first child
    Ref<SceneNode> nextButton;      // shows that the game waits for a tap
    Ref<SceneNode> skipButton;      // seen as long as people talk, also while the rest is hidden
    DialogueControls dialogue;
    std::vector<Ref<SceneNode>> qteIndicators;
    AlertControls alert;
    bool deactivateUIRootWhenHidden = true;

    AbstractUIRoot& uiRootControls() override { return *root_; }
    DialogueControls& dialogueControls() override { return dialogue; }
    AbstractUIQTEControls& qteControls() override { return qtes_; }
    AbstractUIAlertControls& alertControls() override { return alert; }

    void open() override;
    void close() override;
    void showSubtitle(std::shared_ptr<Subtitle> subtitle, bool firstSubtitleInConversation) override;
    void showAlert(const std::string& message, float duration) override;
    void showContinueButton(bool isShown) override;
    void onContinue(bool isAutomatic) override;
    void skip(); // to the next answers, or to the end

    // False, with an error in the log, when there is no such picture.
    bool setBack(const std::string& pictureName);
    void unsetBack();

    void onCreate() override;
    void onStart() override;
    void onFrame() override;
    void onDestroy() override;
    static void describe(Describe<DialogueUI>&);

private:
    Steplet loadFaces();
    void setupContinueButton(const Ref<Button>& button);
    void fadeOutAlert();
    void onLanguageChanged();

    std::optional<DialogueUIRoot> root_;
    QTEControls qtes_;
    SpeakerVoice voice_;
    std::vector<AssetReference> faces_; // of all who may speak
    Steplet fadingOut_;                 // of the message
    bool isTyping_ = false, isContinueAwaited_ = false;
};

}
