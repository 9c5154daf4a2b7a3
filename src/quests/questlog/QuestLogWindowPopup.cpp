/*
 * Keeps a lock from the conversation listener from start to destruction, and allows closing only
 * when the window inside is idle and the base class agrees.
 */
#include "quests/questlog/QuestLogWindowPopup.h"

#include "core/registry/ComponentProvider.h"
#include "quests/triggers/DialogueEventManagerListener.h"

namespace game {

DESCRIBE(QuestLogWindowPopup) {
    d.base<VexelUIPopup>();
    d.field("window", &QuestLogWindowPopup::window);
}

void QuestLogWindowPopup::onStart() {
    VexelUIPopup::onStart();
    if (auto listener = D::i<DialogueEventManagerListener>()) conversations_ = listener->lockProcessing();
}

void QuestLogWindowPopup::onDestroy() {
    VexelUIPopup::onDestroy();
    conversations_.release();
}

bool QuestLogWindowPopup::isReadyToClose(bool isOpenNewPopup, bool isCloseButton) {
    // The window is asked first, so the base check doesn't run at all while the window is busy.
    return !window->isDoingSomething() && VexelUIPopup::isReadyToClose(isOpenNewPopup, isCloseButton);
}

void QuestLogWindowPopup::onPopupAppeared() {
    VexelUIPopup::onPopupAppeared();
    window->onPopupAppeared();
}

}
