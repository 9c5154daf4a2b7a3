// Lets a person do what a sequence says, one action after the other: the next one begins when the person reports the end of
// the last.
#pragma once

#include "dialogue/IsoActionSequence.h"
#include "engine/base/Action.h"
#include "engine/base/Ref.h"

namespace game {

class IsoAlive;

class IsoAliveActionRunner {
public:
    using OnSequence = Action<Ref<IsoAlive>, IsoActionSequence>;

    explicit IsoAliveActionRunner(IsoAlive& person) : person_(person) {}

    bool isActiveSequence() const { return bool(sequence_); }
    // What runs already is completed first. A sequence for somebody else is logged and over at once.
    void runActionSequence(const IsoActionSequence& sequence, const OnSequence& onStarted,
                           OnSequence onCompleted);
    void onActionCompleted();

    // The present action goes on, the next one waits.
    void pauseActionRunner() { isPaused_ = true; }
    void resumeActionRunner();
    void hardCancel(); // drops the sequence; nobody is told

private:
    void completeActionSequence();
    void doNextAction();
    void doAction(const IsoActionParams& action);
    void move(const IsoActionParams& action);

    IsoAlive& person_;
    std::optional<IsoActionSequence> sequence_;
    size_t actionInd_ = 0;
    OnSequence onCompleted_;
    bool isPaused_ = false, tryDoNextOnResume_ = false;
};

}
