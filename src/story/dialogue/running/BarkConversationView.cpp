/*
 * Runs the lines of a bubble conversation, which end by time-out, and takes the bubble away while
 * it is paused.
 */
#include "story/dialogue/running/BarkConversationView.h"

namespace game {

DESCRIBE(BarkConversationView) { d.base<ConversationView>(); }

void BarkConversationView::onConversationContinue(bool isBlobTimeOut) {
    // Any other request to continue is ignored, so the line stays until its time is over.
    if (!isBlobTimeOut) return;
    hideSubtitle();
    finishSubtitle();
}

void BarkConversationView::close() {
    hideSubtitle();
    ConversationView::close();
}

void BarkConversationView::pauseBarkConversation() {
    hideSubtitle();
    sequencer()->pauseSequencer();
}

void BarkConversationView::resumeBarkConversation() {
    if (shouldShowSubtitle()) showSubtitle();
    sequencer()->resumeSequencer();
}

}
