/*
 * Carries a bubble from being due to being gone. onStart() polls until the session has a level,
 * then lets the subclass subscribe through registerSession(). Later externalDisplay() leads to
 * displayBlob(), directly or through the queue, and the bubble's own events bring control back
 * here to drop the pause and tell the listeners. blob_ is set from displayBlob() until
 * onDestroyed().
 */
#include "level/bubbles/BlobController.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/Events.h"
#include "level/bubbles/BlobManager.h"

namespace game {

DESCRIBE(BlobController) {
    d.base<Scriptlet>();
    d.field("blobFactory", &BlobController::blobFactory);
    d.field("isModal", &BlobController::isModal_);
    d.field("pauseIngame", &BlobController::pauseIngame);
    d.field("waitsForTurn", &BlobController::waitsForTurn);
}

void BlobController::onStart() { startSteplet(waitForSession()); }

Steplet BlobController::waitForSession() {
    // session_ starts out null, so registerSession() runs after one yield at the earliest.
    while (!session_ || !session_->currentLvl()) {
        co_yield nullptr;
        session_ = S::di<AbstractInGameCycleController>();
    }
    session_->currentInGameStateChangeEventHandler.add({this, &BlobController::onStateChange});
    registerSession(session_);
}

void BlobController::onStateChange(InGameState, InGameState now) {
    if (now == InGameState::finished && blob_) blob_->destroySelf();
}

BlobEvent BlobController::facts(const Blob& blob) const {
    return {.lvlTitle = session_ && session_->currentLvl() ? session_->currentLvl()->title() : "",
            .blobType = Type::of(blob).fullName(),
            .blobName = blob.node()->name,
            .controllerType = Type::of(*this).fullName(),
            .controllerName = node()->name};
}

void BlobController::externalDisplay() {
    if (!waitsForTurn) {
        // The old bubble goes first: its onDestroyed() empties blob_, which would otherwise lose
        // the new one.
        if (blob_) blob_->destroySelf();
        displayBlob();
    } else if (auto queue = S::di<BlobManager>()) {
        queue->requestBlobShow(this);
    }
}

bool BlobController::displayBlob() {
    auto blob = createBlob();
    if (!blob) return false;
    blob_ = blob;
    // Listeners and pause come before display(), because with hideAfterShow the bubble finishes,
    // and may be destroyed, within that call.
    blob->finishDisplayEvent.add({this, &BlobController::onFinishDisplay});
    blob->destroyedEvent.add({this, &BlobController::onDestroyed});
    if (pauseIngame && session_) {
        session_->pause();
        pause_ = Lock({this, [session = session_] {
                           if (session) session->resume();
                       }});
    }
    notify(BlobDisplayed{facts(*blob)});
    blob->display();
    blobDisplayEvent.raise(blob);
    return true;
}

void BlobController::hideBlob() {
    if (blob_) blob_->hide();
}

void BlobController::onFinishDisplay(const Ref<Blob>& blob) {
    blob->finishDisplayEvent.remove({this, &BlobController::onFinishDisplay});
    notify(BlobHidden{facts(*blob)});
    pause_.release();
}

void BlobController::onDestroyed() {
    // blob_ is emptied before blobDestroyedEvent, so a listener that shows the next bubble at once
    // doesn't lose it.
    auto blob = std::exchange(blob_, nullptr);
    if (blob) blob->destroyedEvent.remove({this, &BlobController::onDestroyed});
    // close() can destroy a bubble that was never hidden, so the pause is dropped here as well.
    pause_.release();
    blobDestroyedEvent.raise(this);
}

void BlobController::onDestroy() {
    pause_.release();
    if (blob_) destroy(blob_->node());
}
}
