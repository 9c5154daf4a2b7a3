// What a script asks for, as Lua: "doll = bought and not boots > 3", "answer_nora is done", "level won".
#pragma once

#include "dialogue/script/ScriptNotes.h"

namespace game {

class ScriptCondition {
public:
    // Empty when it can't be read.
    static std::string toLua(const std::string& text, int row, ScriptNotes& notes);
    static std::string questIsDone(const std::string& quest);
};

}
