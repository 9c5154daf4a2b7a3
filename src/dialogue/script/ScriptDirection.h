// What stands in square brackets, as a command of the Sequencer: "[camera pier, near]" is CameraTo(pier,near).
#pragma once

#include "dialogue/script/ScriptNotes.h"

namespace game {

class ScriptDirection {
public:
    // Stand for what the conversation's quest builds, until that is known.
    static constexpr const char *buildStep = "Build()", *buildItselfStep = "Build(itself)";

    // `text` without its brackets. Nothing when it can't be read.
    static std::optional<ScriptStep> read(const std::string& text, int row, ScriptNotes& notes);
};

}
