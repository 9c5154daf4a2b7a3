/*
 * Shows a hint and ends the lesson once the quest popup has opened. startTutorial runs showHint,
 * which waits a frame before it shows the hint and lets clicks through; onHintComplete ends the
 * lesson without the popup.
 */
#include "lobby/spare/QuestTutorial.h"

#include "core/registry/ComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(QuestTutorial) {
    d.base<AbstractLobbyTutorial>();
    d.field("firstHint", &QuestTutorial::firstHint);
    d.field("blob", &QuestTutorial::blob);
    d.call("OnQuestButtonClicked", &QuestTutorial::onQuestButtonClicked);
    d.call("OnHintComplete", &QuestTutorial::onHintComplete);
}

bool QuestTutorial::isTutorialCompleted() const {
    throw Error("nobody remembers whether QuestTutorial was done");
}

Steplet QuestTutorial::showHint() {
    co_yield nullptr;
    firstHint->setActive(true);
    clickAllowed_ = true;
}

// One that couldn't open can be tried again.
void QuestTutorial::onQuestButtonClicked() {
    if (!clickAllowed_ || !firstHint->isActive()) return;
    // Cleared before the popup is asked for, so a second tap meanwhile doesn't ask again; an abort
    // sets it back.
    clickAllowed_ = false;
    D::i<IPopupManager>()->openPopup(questPopup, {.opened = {this, &QuestTutorial::onPopupOpened},
                                                  .aborted = {this, [this] { clickAllowed_ = true; }}});
}

void QuestTutorial::onPopupOpened() {
    firstHint->setActive(false);
    completeTutorial();
}

}
