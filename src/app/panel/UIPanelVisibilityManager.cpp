/*
 * Hides the signs at the start, waits until no scene is loading, and from then on follows events:
 * popups and conversations hide the signs, their end may bring them back, and the next change of
 * scene hides them and ends the listening. start() sets uiPanel_ before it subscribes, so the
 * handlers can use it unchecked. Whether somebody talks is asked afresh before the signs return,
 * since a popup may close in the middle of a conversation.
 */
#include "app/panel/UIPanelVisibilityManager.h"

#include "app/panel/TopPanelItemViewShowerComponent.h"
#include "app/scenes/SceneLoaderManager.h"
#include "core/ports/IDialogueController.h"
#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(UIPanelVisibilityManager) {
    d.base<Scriptlet>();
    d.field("dependentObjects", &UIPanelVisibilityManager::dependentObjects);
}

void UIPanelVisibilityManager::onCreate() {
    SceneComponentProvider::registerComponent<UIPanelVisibilityManager>(this);
}

bool UIPanelVisibilityManager::isConversationActive() {
    auto dialogues = D::i<IDialogueController>();
    return dialogues && dialogues->isConversationActive();
}

Steplet UIPanelVisibilityManager::start() {
    uiPanel_ = D::i<UIPanelItemsController>();
    uiPanel_->hide(false);
    auto scenes = SceneLoaderManager::instance();
    while (scenes && scenes->isLoading()) co_yield nullptr;

    if (auto popups = D::i<IPopupManager>()) {
        popups->openingPopup.add({this, &UIPanelVisibilityManager::onOpeningPopup});
        popups->popupClosed.add({this, &UIPanelVisibilityManager::onPopupClosed});
    }
    if (auto dialogues = D::i<IDialogueController>()) {
        dialogues->conversationStarted.add({this, &UIPanelVisibilityManager::onConversationStarted});
        dialogues->conversationEnded.add({this, &UIPanelVisibilityManager::onConversationEnded});
    }
    if (scenes) scenes->sceneLoadStart.add({this, &UIPanelVisibilityManager::onSceneLoadStart});
    // What began while the scene was loading raised its event before the handlers were there, so
    // the present state is asked here.
    switchActive(!isConversationActive());
    if (!isConversationActive()) uiPanel_->show(true);
}

void UIPanelVisibilityManager::onOpeningPopup(Ref<Popup> popup) {
    std::set<std::string> used;
    // Inactive showers count too, so a sign also stays for a part of the popup that isn't switched
    // on yet.
    for (auto& shower : popup->node()->allInChildren<TopPanelItemViewShowerComponent>(Inactive::Include))
        used.insert(shower->topPanelResources.begin(), shower->topPanelResources.end());
    uiPanel_->hide(true, used);
    hiddenToPopup.raise();
}

void UIPanelVisibilityManager::onPopupClosed() {
    auto popups = D::i<IPopupManager>();
    // With two popups open, closing one still leaves the other, and the signs stay hidden until
    // the last has closed.
    if (SceneLoaderManager::activeSceneType() != SceneType::Lobby || isConversationActive() || !popups ||
        popups->isPopupOpenedOrOpening())
        return;
    uiPanel_->show(true);
    shownToPopup.raise();
}

void UIPanelVisibilityManager::onConversationStarted() {
    switchActive(false);
    uiPanel_->hide(true);
    hiddenToConversation.raise();
}

// The next conversation may follow at once.
Steplet UIPanelVisibilityManager::showAfterConversation() {
    // With a duration of 0.3 and a delay of 0.1 the signs wait 0.4 seconds; without settings there
    // is no wait.
    if (auto settings = uiPanel_->tweenSettings)
        co_yield Seconds{settings->forwardDuration + settings->forwardDelay};
    // Asked after the wait: if the next conversation has begun meanwhile, the dependent objects
    // stay off and the signs stay hidden.
    switchActive(!isConversationActive());
    if (isConversationActive()) co_return;
    uiPanel_->show(true);
    shownToConversation.raise();
    isReallyShowed_ = true;
}

void UIPanelVisibilityManager::onSceneLoadStart() {
    uiPanel_->hide(true);
    unsubscribe();
}

// Runs at the change of scene and again in onDestroy(), possibly before start() has subscribed, so
// it must bear repeated calls. The services are looked up anew and skipped where they are gone.
void UIPanelVisibilityManager::unsubscribe() {
    if (auto popups = D::i<IPopupManager>()) {
        popups->openingPopup.remove({this, &UIPanelVisibilityManager::onOpeningPopup});
        popups->popupClosed.remove({this, &UIPanelVisibilityManager::onPopupClosed});
    }
    if (auto dialogues = D::i<IDialogueController>()) {
        dialogues->conversationStarted.remove({this, &UIPanelVisibilityManager::onConversationStarted});
        dialogues->conversationEnded.remove({this, &UIPanelVisibilityManager::onConversationEnded});
    }
    if (auto scenes = SceneLoaderManager::instance())
        scenes->sceneLoadStart.remove({this, &UIPanelVisibilityManager::onSceneLoadStart});
}

}
