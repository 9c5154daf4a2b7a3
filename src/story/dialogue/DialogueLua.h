#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/base/Value.h"

namespace game {

// The variables of the story. Its scripts see them in their table `Variable`.
class DialogueLua {
public:
    static std::string getVariable(const std::string& name); // as a text, empty when it was never set
    static void setVariable(const std::string& name, const Value& value, bool isSilent = false);

    static inline Event<std::string, Value>
        onVariableValueChanged; // name and value, unless it was set silently
};

}
