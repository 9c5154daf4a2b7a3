// Reads the text of a sequence:
//
//   required Fade(in, 2)@3#1->Message(faded); Wait(1)@faded
//
// Commands are parted by ";". After the name and its arguments may stand "@" with seconds or a message to wait for, "#"
// with the number of lines that the command outlives, and the message that its end sends. Mistakes are logged, and the
// rest of the text counts.
#pragma once

#include "dialogue/sequencer/SequencerCommandInfo.h"

namespace game {

class SequencerCommandParser {
public:
    static std::vector<SequencerCommandInfo> parse(const std::string& sequence);
};

}
