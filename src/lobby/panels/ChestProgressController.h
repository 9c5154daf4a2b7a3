// Sets up the play buttons of the lobby: for the main levels, and beside them for those of the chest season once the player
// is far enough. As an item of the idle queue it gives out the chests that are due, one after another.
#pragma once

#include "lobby/panels/BaseLobbyIcon.h"
#include "lobby/panels/BigPlayButton.h"
#include "lobby/panels/ChestPlayButton.h"
#include "lobby/scenarios/AbstractScenarioItem.h"

namespace game {

class ChestProgressController : public AbstractScenarioItem {
public:
    enum class Mode { MAIN, CHEST, DarkMode };

    Ref<BigPlayButton> buttonMain;
    Ref<ChestPlayButton> buttonChest;
    Ref<BaseLobbyIcon> darkModeIcon;

    Mode mode() const { return mode_; }
    const std::shared_ptr<LvlModel>& lvlChest() const { return lvlChest_; }
    const std::shared_ptr<LvlModel>& lvlMain() const { return lvlMain_; }

    bool isRemovable() const override; // once nothing more is due
    bool checkCondition() override { return initialized_; }
    void execute() override;

    void onStart() override { startSteplet(start()); }
    static void describe(Describe<ChestProgressController>&);

private:
    Steplet start();
    Mode chooseMode() const;
    void onAwardFailed(std::string popup);

    Mode mode_{};
    std::shared_ptr<LvlModel> lvlChest_, lvlMain_;
    bool initialized_ = false, hasFailed_ = false;
};

}
