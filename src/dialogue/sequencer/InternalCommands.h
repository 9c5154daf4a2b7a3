// The commands that a Sequencer handles by itself, most of them at once.
#pragma once

#include "core/game.h"

namespace game {

class Sequencer;

class InternalCommands {
public:
    // Nothing when the command isn't one of these; else the seconds that it lasts.
    static std::optional<double> run(Sequencer& sequencer, const std::string& name,
                                     const std::vector<std::string>& args);
};

}
