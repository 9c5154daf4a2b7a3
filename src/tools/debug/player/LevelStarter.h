// The window before a level. One that is begun from here has the short forms of its end.
#pragma once

#include "engine/ui/InputField.h"
#include "models/catalogue/LvlModel.h"
#include "tools/debug/DebugSceneDependedTool.h"
#include "ui/popups/Popup.h"

namespace game {

class LevelStarter : public DebugSceneDependedTool {
public:
    Ref<InputField> lvlInfoInputField;

    void startLvlByName();
    void startLvlAction(const std::shared_ptr<LvlModel>& level);
    static void describe(Describe<LevelStarter>&);

protected:
    Steplet loadingSteplet() override { co_return; }
    void turnOff() override {}

private:
    void onBoard(const std::shared_ptr<LvlModel>& level);
    void onClosed(const Ref<Popup>& popup);
};

}
