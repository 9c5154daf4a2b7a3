#pragma once

#include "story/dialogue/script/StoryScript.h"

namespace game {

// What stands in square brackets, as a command of the Sequencer: "[camera pier, near]" is CameraTo(pier,near).
class ScriptDirection {
public:
    // `text` without its brackets. What can't be read leaves the reason in `error`.
    static ScriptStep read(const std::string& text, int row, std::vector<StoryScript::Mention>& mentions,
                           std::string& error);
};

}
