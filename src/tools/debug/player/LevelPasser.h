// The next so many levels count as won.
#pragma once

#include "engine/ui/InputField.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class LevelPasser : public BaseDebugComponent {
public:
    Ref<InputField> lvlInfoInputField;

    void passLevels();
    static void describe(Describe<LevelPasser>&);
};

}
