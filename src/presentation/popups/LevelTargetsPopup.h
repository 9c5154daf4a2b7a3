// Shows a level before it is played: its goals, and the boosts that the player may take along.
//
//   popups->openPopup(LevelTargetsPopup::blueprintName, {.opened = LevelTargetsPopup::level(level)});
//
// Playing hands the chosen boosts to the LobbyToInGamePasser and starts the level. Opened from the win popup it leaves
// the start to the one who opened it.
#pragma once

#include "goods/adverts/RewardedAdButton.h"
#include "models/catalogue/LvlModel.h"
#include "presentation/popups/PreingameBoostShelf.h"
#include "presentation/popups/WinConditionViews.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class LevelTargetsPopup : public VexelUIPopup {
public:
    static constexpr const char* blueprintName = "LevelTargets/levelTargetsPopup";

    Ref<Label> lvlTitleLabel, levelName;
    Ref<Label> budget; // moves, or with the clock beside it the time
    Ref<SceneNode> clock;
    Ref<SceneNode> play, island, badge; // after a won level there is a way home, too
    Ref<WinConditionViews> levelTargets;
    Ref<PreingameBoostShelf> preingameBoosts;
    Ref<RewardedAdButton> film; // for one more of them
    std::string ifLessEnergyPopup = "GetLifes/fm_GetLifesPopup";

    void setup(std::shared_ptr<LvlModel> level, bool fromWinPopup = false);
    void setupLvlNumber(int number); // another one than the level's own
    const std::string& shownNumber() const { return shownNumber_; }
    const std::shared_ptr<LvlModel>& currentLevel() const { return lvlModel_; }
    // As it is now: the player may change it until the popup closes.
    std::vector<std::string> startBoostUsage() const { return preingameBoosts->chosen(); }

    void onPlayButton();
    bool isCancelLevel() const { return !isLevelLoading_; } // once it is closed
    Event<Ref<LevelTargetsPopup>> onPlayAction;

    static Action<Ref<Popup>> level(std::shared_ptr<LvlModel> level, bool fromWinPopup = false);

    void onStart() override;
    static void describe(Describe<LevelTargetsPopup>&);

private:
    void showBudget();
    void showWayHome();
    void placeBoosts(); // in the middle, together with the film

    void showNumber(const std::string& number);

    std::shared_ptr<LvlModel> lvlModel_;
    std::string shownNumber_;
    bool fromWinPopup_ = false, isLevelLoading_ = false;
};

}
