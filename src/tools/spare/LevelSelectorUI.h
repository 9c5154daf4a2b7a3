// All levels in a list, and a button that starts the player's next one.
#pragma once

#include "engine/ui/DropDown.h"
#include "models/catalogue/LvlModel.h"

namespace game {

class LevelSelectorUI : public Scriptlet {
public:
    void onStart() override;
    static void describe(Describe<LevelSelectorUI>&);
};

class LoadLvl : public Scriptlet {
public:
    void onStart() override;
    void click();
    static void describe(Describe<LoadLvl>&);

private:
    std::shared_ptr<LvlModel> lvlModel_;
};

}
