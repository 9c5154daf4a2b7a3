/*
 * Lets a bubble's time-out finish a line, and notes which subtitle was shown and since when. A
 * pause uses that to judge whether it was read, hides it and halts the sequencer; resuming may
 * show it again.
 */
#include "dialogue/running/BarkConversationView.h"

#include "engine/scene/Time.h"

namespace game {

DESCRIBE(BarkConversationView) { d.base<ConversationView>(); }

void BarkConversationView::onConversationContinue(bool isBlobTimeOut) {
    if (!isBlobTimeOut) return;
    hideSubtitle();
    finishSubtitle();
}

void BarkConversationView::close() {
    hideSubtitle();
    ConversationView::close();
}

void BarkConversationView::showSubtitle() {
    shown_ = subtitle();
    shownSince_ = Time::real();
    ConversationView::showSubtitle();
}

void BarkConversationView::pauseBarkConversation() {
    constexpr double readingTime = 1; // seconds
    // A line that was never shown leaves an earlier one in shown_, so it counts as unread.
    wasRead_ = shown_ == subtitle() && Time::real() - shownSince_ > readingTime;
    hideSubtitle();
    sequencer()->pauseSequencer();
}

void BarkConversationView::resumeBarkConversation() {
    // The flag holds for one pause only; a line already repeated isn't shown a third time.
    bool isNew = !std::exchange(wasRead_, false) && repeated_ != subtitle();
    if (isNew && shouldShowSubtitle()) {
        repeated_ = subtitle();
        showSubtitle();
    }
    sequencer()->resumeSequencer();
}

}
