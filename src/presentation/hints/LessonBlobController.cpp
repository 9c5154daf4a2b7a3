/*
 * Asks due() for a lesson at the start of a step and shortly after the last active bubble has
 * gone. ask() only requests a display; createBlob() checks again, fills a bubble of the fitting
 * factory and calls onShown(), while onOver() waits for the bubble's finish event.
 */
#include "presentation/hints/LessonBlobController.h"

#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/device/Prefs.h"
#include "engine/motion/Tween.h"
#include "level/bubbles/BlobManager.h"

namespace game {

DESCRIBE(LessonBlobController) {
    d.base<BlobController>();
    d.field("messageFactory", &LessonBlobController::messageFactory);
}

void LessonBlobController::registerSession(const Ref<AbstractInGameCycleController>& session) {
    if (DebugModel::disableHints) return;
    session->startStep.add({this, &LessonBlobController::ask});
    if (auto queue = S::di<BlobManager>())
        queue->activeBlobAmountChanged.add({this, &LessonBlobController::onQueueChanged});
}

// One may follow without a move.
void LessonBlobController::onQueueChanged() {
    if (!S::di<BlobManager>()->activeBlobAmount())
        Tween::call(node(), 0.1, {this, &LessonBlobController::ask});
}

bool LessonBlobController::isNew(const std::string& pref) {
    return !DebugModel::disableHints && !Prefs::has(pref);
}

void LessonBlobController::learn(const std::string& pref) {
    if (Prefs::has(pref)) return;
    Prefs::setInt(pref, 1);
    Prefs::save();
}

bool LessonBlobController::isCalm() const {
    // The session is tested before the rest reads from it; without one the answer is no.
    return !DebugModel::disableHints && session() &&
           session()->currentInGameState() == InGameState::resumed &&
           session()->currentGameResult() == GameResult::unknown && !session()->isSomethingHappening() &&
           !session()->canSomethingHappen();
}

bool LessonBlobController::isDue() { return isCalm() && due(); }

Ref<Blob> LessonBlobController::createBlob() {
    // due() is asked only in a calm moment. Null goes back if nothing is due, the factory is not
    // set or its bubble is of another type.
    auto lesson = isCalm() ? due() : std::nullopt;
    if (!lesson) return nullptr;
    auto& factory = lesson->hint.isMessageHint() ? messageFactory : blobFactory;
    auto blob = factory ? factory->createBlob().as<InGameHintBlob>() : nullptr;
    if (!blob) return nullptr;
    // Added before init(), so that no end can come unheard.
    blob->finishDisplayEvent.add(
        {this, [this](const Ref<Blob>& over) { onOver(*over.as<InGameHintBlob>()); }});
    blob->init(lesson->hint, level(), lesson->widgets);
    onShown(*lesson);
    return blob;
}

}
