#pragma once

#include "core/game.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "story/dialogue/sequencer/Sequencer.h"

namespace game {

// A line to type commands of cut-scenes into, which are played at once. It stays over all scenes; the scene "CutScenes" has
// it, and starts the game.
class DebugToolRunSequencerCommand : public Scriptlet {
public:
    Ref<InputField> command;
    Ref<Button> button; // rests while something plays
    std::string firstScene = "Preloader";

    void runCommand();
    void turnOff(); // also what never ends

    void onStart() override;
    static void describe(Describe<DebugToolRunSequencerCommand>&);

private:
    Ref<Sequencer> activeSequencer_;
};

}
