// A command that changes something evenly in time, until it is as it shall be. It gets there however it ends: hurried,
// finished at once, or taken away.
#pragma once

#include "dialogue/sequencer/SequencerCommand.h"

namespace game {

class TransitionCommand : public ExtendedSequencerCommand {
public:
    static constexpr float smoothMoveCutoff = 0.05f; // seconds; what takes no longer happens at once

    void onFrame() override;
    void onDestroy() override { finish(); }
    static void describe(Describe<TransitionCommand>&);

protected:
    void begin(float duration); // the last thing that play() does
    virtual void show(float share) = 0;
    void makeFastForward() override { finish(); }
    void forceComplete() override { finish(); }

    // What it acts on; without it the command warns and stops.
    Ref<SceneNode> needSubject(size_t index);
    void complain(const std::string& what);

private:
    void finish();

    double start_ = 0, end_ = 0; // of the DialogueTime
    bool isMoving_ = false;
};

}
