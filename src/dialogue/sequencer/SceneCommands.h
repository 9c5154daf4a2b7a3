// The commands of a Sequencer that change a node of the scene at once. They name it, or the speaker, or the listener.
#pragma once

#include "core/game.h"

namespace game {

class Sequencer;

class SceneCommands {
public:
    // Nothing when the command isn't one of these, or takes time.
    static std::optional<double> run(Sequencer& sequencer, const std::string& name,
                                     const std::vector<std::string>& args);
};

}
