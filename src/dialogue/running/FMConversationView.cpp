/*
 * Speeds up time while a line that can't be interrupted plays. The lock in speed_ carries the
 * factor; a bubble and close() return it to 1.
 */
#include "dialogue/running/FMConversationView.h"

#include "engine/scene/Time.h"

namespace game {

DESCRIBE(FMConversationView) { d.base<ConversationView>(); }

void FMConversationView::setSpeed(int factor) {
    factor_ = factor;
    speed_ = factor > 1 ? Time::hold(factor) : Lock();
}

void FMConversationView::close() {
    setSpeed(1);
    ConversationView::close();
}

void FMConversationView::showSubtitle() {
    if (isBark()) setSpeed(1);
    ConversationView::showSubtitle();
}

// The first tap completes the text; further ones take the factor from 1 to 2 to 4.
void FMConversationView::fastForwardEntry(bool isAutomatic) {
    if (tryShowFullSubtitleText()) return;
    if (subtitle()->dialogueEntry->canBeInterrupted) {
        if (!tryFastForward()) tryForceComplete();
    } else if (!isAutomatic && factor_ < 4) {
        setSpeed(factor_ * 2);
    }
}

}
