#include "level/bubbles/BlobManager.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Time.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(BlobManager) {
    d.base<Scriptlet>();
    d.field("blobShowDelay", &BlobManager::blobShowDelay);
}

void BlobManager::onCreate() { SceneComponentProvider::registerComponent<BlobManager>(this); }

void BlobManager::requestBlobShow(const Ref<BlobController>& controller) {
    if (!controller || std::ranges::count(queue_, controller)) return;
    queue_.push_back(controller);
    activeBlobAmountChanged.raise();
    queue_.size() == 1 ? showNext() : holdInput();
}

void BlobManager::requestBlobHide(const Ref<BlobController>& controller) {
    if (queue_.empty()) return;
    if (queue_.front() == controller && !showAt_) return controller->hideBlob();
    bool wasFirst = queue_.front() == controller;
    std::erase(queue_, controller);
    activeBlobAmountChanged.raise();
    wasFirst ? showNext() : holdInput();
}

bool BlobManager::isModalOnTop() const {
    return !queue_.empty() && queue_.front() && queue_.front()->isModal();
}

void BlobManager::showNext() {
    showAt_ = queue_.empty() ? 0 : Time::real() + blobShowDelay;
    holdInput();
}

// While a modal one is still to come. What the player may do beside it is then its own business. A popup that has come
// meanwhile, by the back button, say, can always be answered: the game's time, by which bubbles go, stands until then.
void BlobManager::holdInput() {
    auto popups = D::i<IPopupManager>();
    bool mayHold = !(popups && popups->activePopup()) && (showAt_ || !isModalOnTop());
    bool isModalDue = mayHold && std::ranges::any_of(queue_, [](auto& one) { return one && one->isModal(); });
    if (isModalDue == !locks_.empty()) return;
    locks_.clear();
    if (!isModalDue) return;
    if (auto session = S::di<AbstractInGameCycleController>()) locks_.push_back(session->lockInput());
    if (auto screen = D::i<IUILocker>()) locks_.push_back(screen->lockGui());
}

void BlobManager::onFrame() {
    if (!queue_.empty()) holdInput();
    auto session = S::di<AbstractInGameCycleController>();
    if (session && session->currentGameResult() == GameResult::preWin && isModalOnTop())
        session->confirmActivityFor(0); // the show waits until it is read
    if (!showAt_ || Time::real() < showAt_) return;
    showAt_ = 0;
    auto controller = queue_.front();
    holdInput();
    if (controller) controller->blobDestroyedEvent.add({this, &BlobManager::onFinished});
    // Whoever has gone, or has nothing to show, holds nobody up.
    bool isDisplayed = false;
    guarded([&] { isDisplayed = controller && controller->displayBlob(); });
    if (!isDisplayed && !queue_.empty() && queue_.front() == controller) onFinished(controller);
}

void BlobManager::onFinished(const Ref<BlobController>& controller) {
    if (controller) controller->blobDestroyedEvent.remove({this, &BlobManager::onFinished});
    std::erase(queue_, controller);
    activeBlobAmountChanged.raise();
    showNext();
}

void BlobManager::onDisable() {
    for (auto& controller : std::exchange(queue_, {}))
        if (controller && controller->blob()) destroy(controller->blob()->node());
    showAt_ = 0;
    locks_.clear();
}

}
