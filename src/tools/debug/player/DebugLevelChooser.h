// Opens the window before a level, by its name. The last one is remembered.
#pragma once

#include "engine/ui/InputField.h"
#include "tools/debug/BaseDebugTool.h"

namespace game {

class DebugLevelChooser : public BaseDebugTool {
public:
    static constexpr const char* lastChosenKey = "lastChosenLvl"; // a pref

    Ref<InputField> lvlTitleInput;

    void startLvl();
    void startLvlByName(const std::string& name);

    void onEnable() override;
    static void describe(Describe<DebugLevelChooser>&);
};

}
