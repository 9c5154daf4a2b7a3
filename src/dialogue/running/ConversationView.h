// Shows one running conversation: each line on the screen or in a bubble, with its sequence, and the answers. It says
// when a line is over and which answer was chosen.
#pragma once

#include "core/registry/PoolableScriptlet.h"
#include "dialogue/lines/DisplaySettings.h"
#include "dialogue/lines/IBarkConversationUI.h"
#include "dialogue/lines/IDialogueUI.h"
#include "dialogue/sequencer/Sequencer.h"

namespace game {

class ConversationView : public PoolableScriptlet {
public:
    // So long after its beginning a line takes no tap: a double tap skips nothing unread.
    static constexpr double restOfLine = 0.2;

    Event<> finishedSubtitleHandler;
    Event<SelectedResponseEventArgs> selectedResponseHandler;
    Event<std::shared_ptr<Subtitle>> entrySpoken;

    // The settings stay where they are. Either screen may be absent.
    void initialize(Ref<IDialogueUI> ui, Ref<IBarkConversationUI> barkUI, Ref<Sequencer> sequencer,
                    const DisplaySettings& settings);

    void startSubtitle(std::shared_ptr<Subtitle> subtitle, bool isPCResponseMenuNext,
                       bool isPCAutoResponseNext);
    void startResponses(const ConversationState::Responses& responses);
    // One answer for each menu, and none that isn't enabled. An empty one ends the conversation.
    void selectResponse(const SelectedResponseEventArgs& choice);
    void showLastNPCSubtitle();

    // The player taps, or the bubble's time is over: completes the text, hurries what happens, or ends the line.
    virtual void onConversationContinue(bool isBlobTimeOut = false);
    // On to the next answers or to the end. What lies on the way happens.
    void skip();
    bool isMenuOpen() const { return isMenuOpen_; }
    bool isSkipping() const { return isSkipping_; } // the player wants to hear no more
    void setupContinueButton();                     // after a change of the settings

    virtual void close(); // and goes back to its pool

    void onFrame() override;

    static void describe(Describe<ConversationView>&);

protected:
    virtual void showSubtitle();
    virtual void fastForwardEntry(bool isAutomatic);
    virtual void finishSubtitle(); // each frame, once the line's sequence is through

    const std::shared_ptr<Subtitle>& subtitle() const { return subtitle_; }
    const Ref<Sequencer>& sequencer() const { return sequencer_; }
    const Ref<IBarkConversationUI>& barkUI() const { return barkUI_; }
    bool tryShowFullSubtitleText();
    bool tryFastForward();
    bool tryForceComplete();
    void endSubtitle();
    void hideSubtitle();
    bool shouldShowSubtitle() const;
    virtual bool isBark() const { return subtitle_->dialogueEntry->useBarkUI; } // the line is in a bubble

private:
    bool mustWaitForContinue() const;
    std::string sequenceText() const;
    Steplet showLater(double seconds);
    void clearScreen();
    bool mayEndAtOnce();
    void cancelSubtitle();
    void cancelResponseMenu();

    Ref<IDialogueUI> ui_;
    Ref<IBarkConversationUI> barkUI_;
    Ref<Sequencer> sequencer_;
    const DisplaySettings* settings_ = nullptr;

    std::shared_ptr<Subtitle> subtitle_;                         // the present line
    std::shared_ptr<Subtitle> lastNPCSubtitle_, lastPCSubtitle_; // that had a text
    bool isPCResponseMenuNext_ = false, isPCAutoResponseNext_ = false;
    double lineStart_ = 0;
    Steplet delay_; // until the text is shown
    bool isShown_ = false, isFirst_ = true;
    std::shared_ptr<Subtitle> onScreen_; // stays until something else comes, also while directions happen
    bool waitForContinue_ = false, isHurried_ = false, isForceCompleting_ = false;
    bool isMenuOpen_ = false, isSkipping_ = false;
    double lastCancelled_ = 0;
    long silentFrame_ = 0;
    int silentLines_ = 0; // in that frame
};

}
