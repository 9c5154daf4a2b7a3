// A line to type commands of cut-scenes into, which are played at once.
#pragma once

#include "dialogue/sequencer/Sequencer.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "tools/debug/DebugSceneDependedTool.h"

namespace game {

class DebugToolRunSequencerCommand : public DebugSceneDependedTool {
public:
    Ref<InputField> command;
    Ref<Button> button; // rests while something plays

    void runCommand();
    void stopCommand();
    void turnOff() override; // also what never ends

    static void describe(Describe<DebugToolRunSequencerCommand>&);

protected:
    void init() override;
    Steplet loadingSteplet() override { co_return; }

private:
    Ref<Sequencer> activeSequencer_;
};

}
