/*
 * Steps through a sequence by callback: runActionSequence() stores a copy and starts the first
 * action, the person reports its end through onActionCompleted(), and that moves the index on and
 * starts the next. Past the last action the stored callback is told, and no sequence is left here.
 * An action may end within the very call that starts it, so these methods can nest, and state is
 * settled before anybody is called.
 */
#include "lobby/objects/IsoAliveActionRunner.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

namespace {

// During a conversation nobody waits for somebody who comes from far away; in tiles.
constexpr float teleportDistance = 31, runDistance = 21;

}

void IsoAliveActionRunner::runActionSequence(const IsoActionSequence& sequence, const OnSequence& onStarted,
                                             OnSequence onCompleted) {
    // A mismatch leaves a running sequence untouched; the callback gets a null person, and
    // onStarted is not called.
    if (sequence.performerName != person_.name) {
        DebugConsole::log("wrong performer: " + sequence.performerName + " for " + person_.name,
                          LogType::Error);
        return onCompleted(nullptr, sequence);
    }
    completeActionSequence();
    // The first action starts below in spite of a pause; its end is then held back until
    // resumeActionRunner().
    if (isPaused_) DebugConsole::log("ActionRunner is paused", LogType::Error);
    sequence_ = sequence;
    onCompleted_ = std::move(onCompleted);
    // The sequence is stored by now, so onStarted sees it as active and may drop it with
    // hardCancel(); doNextAction() then finds nothing to do.
    onStarted(&person_, sequence);
    actionInd_ = 0;
    doNextAction();
}

// Forgets it first: who hears of the end may start the next one.
void IsoAliveActionRunner::completeActionSequence() {
    if (!sequence_) return;
    IsoActionSequence sequence = *std::exchange(sequence_, {});
    std::exchange(onCompleted_, {})(&person_, sequence);
}

void IsoAliveActionRunner::doNextAction() {
    if (!sequence_) return;
    if (actionInd_ >= sequence_->actions.size()) return completeActionSequence();
    // A copy, since an action that ends at once can clear sequence_ while doAction() still reads
    // its parameters.
    doAction(IsoActionParams(sequence_->actions[actionInd_]));
}

void IsoAliveActionRunner::doAction(const IsoActionParams& action) {
    using enum IsoActionType;
    switch (action.actionType) {
    case Animate:
        return person_.doActionAnimate(action.trigger);
    case Move:
        return move(action);
    case Rotate:
        return person_.rotateWithAnim(action.direction);
    case TeleportOnTile:
        return person_.doActionTeleportOnTile(action.x, action.y, action.direction);
    case Cancel:
        return person_.doActionCancel();
    case SwitchRig:
        return person_.playOneShotRig(action.trigger);
    case SwitchToDefaultRig:
        return person_.stopOneShotRig({});
    case SetAnimBool:
        return person_.setAnimBool(action.trigger, action.boolParam);
    case CrossFade:
        return person_.doCrossFade(action.trigger, action.time, action.isWaitExitAnimation);
    case Wait:
        return person_.doWait(action.waitingTime);
    }
    // Counted as done, or the sequence would wait for an end that nobody reports.
    DebugConsole::log("Unknown action: " + std::to_string(int(action.actionType)), LogType::Error);
    onActionCompleted();
}

void IsoAliveActionRunner::move(const IsoActionParams& action) {
    TileLight target{action.x, action.y};
    auto field = S::di<IsoFieldController>();
    // Both radii must be above 0 for a random tile around the person; otherwise, or when none is
    // found, x and y stand.
    if (field && action.randomRadiusMin > 0 && action.randomRadiusMax > 0)
        target = field->tiles()
                     .randomInRadius(FieldTiles::tileAt(person_.isoPosition()), action.randomRadiusMin,
                                     action.randomRadiusMax)
                     .value_or(target);
    std::string specialBool = action.trigger;
    if (person_.isInConversation()) {
        TileLight here = person_.getTile();
        // Straight distance, not the length of the route: from (0, 0) to (20, 10) it is about
        // 22.4, so they run; to (30, 10) it is about 31.6, so they are put there.
        float way = std::hypot(float(target.x - here.x), float(target.y - here.y));
        if (way >= teleportDistance)
            return person_.doActionTeleportOnTile(target.x, target.y, action.direction);
        if (way >= runDistance) specialBool = "run";
    }
    person_.doActionMove(target.x, target.y, specialBool, action.time, action.direction);
}

void IsoAliveActionRunner::onActionCompleted() {
    if (isPaused_) {
        // The index stays as it is: on resuming, this method is called again and moves it on.
        tryDoNextOnResume_ = true;
        return;
    }
    actionInd_++;
    doNextAction();
}

void IsoAliveActionRunner::resumeActionRunner() {
    // Lifted first, or onActionCompleted() would just note the step once more.
    isPaused_ = false;
    if (std::exchange(tryDoNextOnResume_, false)) onActionCompleted();
}

void IsoAliveActionRunner::hardCancel() {
    sequence_.reset();
    onCompleted_ = {};
    isPaused_ = tryDoNextOnResume_ = false;
}

}
