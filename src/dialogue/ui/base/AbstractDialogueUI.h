// What all screens of conversations have in common: it leads what the conversation asks for to its groups, and the
// player's taps and answers back.
//
// The root is shown while the screen is open or a message stands on it, and goes only after everything on it has
// disappeared.
#pragma once

#include "dialogue/lines/IDialogueUI.h"
#include "dialogue/ui/base/AbstractDialogueUIControls.h"
#include "dialogue/ui/base/AbstractUIAlertControls.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class AbstractDialogueUI : public Scriptlet, public virtual IDialogueUI {
public:
    virtual AbstractUIRoot& uiRootControls() = 0;
    virtual AbstractDialogueUIControls& dialogueControls() = 0;
    virtual AbstractUIQTEControls& qteControls() = 0;
    virtual AbstractUIAlertControls& alertControls() = 0;

    bool isOpen() const { return isOpen_; }

    void open() override;
    void close() override;
    void hide() override;
    void showSubtitle(std::shared_ptr<Subtitle> subtitle, bool firstSubtitleInConversation) override;
    void hideSubtitle(std::shared_ptr<Subtitle> subtitle) override;
    void showResponses(std::shared_ptr<Subtitle> subtitle, const ConversationState::Responses& responses,
                       float timeout) override;
    void hideResponses() override;
    void showQTEIndicator(int index) override { qteControls().showIndicator(index); }
    void hideQTEIndicator(int index) override { qteControls().hideIndicator(index); }
    void showAlert(const std::string& message, float duration) override;
    void hideAlert() override;
    bool isTyping() const override;
    void stopSubtitleTypewriterEffect() override;
    void showContinueButton(bool isShown) override;

    // A button was pressed whose answer this is. Only the first one counts.
    virtual void onClick(const Value& response);
    virtual void onContinue(bool isAutomatic); // a tap on the screen

    void setActorPortrait(const std::string& actorName, int pic) override;
    virtual void setPCPortrait(const Ref<Sprite>& portrait, const std::string& name);
    virtual void setActorPortraitTexture(const std::string& actorName, const Ref<Sprite>& portrait);
    // That one, or the main picture of the actor.
    static Ref<Sprite> getValidPortraitTexture(const std::string& actorName, const Ref<Sprite>& portrait);

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<AbstractDialogueUI>&);

protected:
    bool areNonDialogueControlsVisible();
    void hideUnusedRoot(); // once a message has gone
    // Null for a line that nobody speaks.
    AbstractUISubtitleControls* getSubtitleControls(const std::shared_ptr<Subtitle>& subtitle);

private:
    bool isOpen_ = false, isAnswerAwaited_ = false;
};

}
