#pragma once

#include "story/dialogue/script/StoryScript.h"

namespace game {

// What a script asks for, as Lua: "doll = bought and not boots > 3", "answer_nora is done", "level won".
class ScriptCondition {
public:
    // Empty, with the reason in `error`, when it can't be read.
    static std::string toLua(const std::string& text, int row, std::vector<StoryScript::Mention>& mentions,
                             std::string& error);
    static std::string questIsDone(const std::string& quest);
};

}
