// One command of a sequence, as it was written.
#pragma once

#include "core/game.h"
#include "engine/base/Value.h"

namespace game {

struct SequencerCommandInfo {
    std::string commandName = {};
    bool required = false;
    double time = 0;          // seconds after the sequence starts; infinite when it waits for a message
    std::string message = {}; // that it waits for
    int durationEntries = 0;  // lines of the conversation that it outlives
    std::string endMessage = {};
    std::vector<std::string> args = {};
    Value customParam = {}; // given by code, never by a text
};

}
