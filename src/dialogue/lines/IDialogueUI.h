// The screen of a conversation, as the conversation sees it. The scene's one registers itself.
//
// For each line: open (or hide, for a line that shows the island), showSubtitle, hideSubtitle. For a choice:
// showResponses, then hideResponses. At the end: close.
#pragma once

#include "dialogue/lines/ConversationState.h"
#include "engine/base/Event.h"

namespace game {

class IDialogueUI {
public:
    virtual ~IDialogueUI() = default;

    Event<SelectedResponseEventArgs> selectedResponseHandler;

    virtual void open() = 0; // may be called again while it is open
    virtual void close() = 0;
    virtual void hide() = 0; // steps aside; the next open brings it back
    virtual void showSubtitle(std::shared_ptr<Subtitle> subtitle, bool firstSubtitleInConversation) = 0;
    virtual void hideSubtitle(std::shared_ptr<Subtitle> subtitle) = 0;
    // `timeout` in seconds; 0 waits for ever.
    virtual void showResponses(std::shared_ptr<Subtitle> subtitle,
                               const ConversationState::Responses& responses, float timeout) = 0;
    virtual void hideResponses() = 0;
    virtual void showQTEIndicator(int index) = 0;
    virtual void hideQTEIndicator(int index) = 0;
    virtual void showAlert(const std::string& message, float duration) = 0;
    virtual void hideAlert() = 0;
    virtual bool isTyping() const = 0;                 // letters of the line still appear
    virtual void stopSubtitleTypewriterEffect() = 0;   // shows the whole text
    virtual void showContinueButton(bool isShown) = 0; // whether the present line waits for a tap

    // What directions ask for. A screen that can't show it leaves it out.
    virtual bool setBack(const std::string&) { return false; } // a picture fills the screen
    virtual void unsetBack() {}
    virtual void showThing(const std::string&, bool) {} // held up, large, between those who speak, or no more
    virtual void playGesture(const std::string&, const std::string&) {} // of that person: "captain", "waves"
    virtual void setActorPortrait(const std::string&, int) {}           // of that person: their mood, from 1
};

}
