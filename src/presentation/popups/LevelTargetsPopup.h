// Shows a level before it is played: its goals, and the boosts that the player may take along.
//
//   popups->OpenPopup(LevelTargetsPopup::blueprintName, {.opened = LevelTargetsPopup::Level(level)});
//
// Playing hands the chosen boosts to the LobbyToInGamePasser and starts the level. Opened from the win popup it leaves
// the start to the one who opened it.
#pragma once

#include "models/catalogue/LvlModel.h"
#include "presentation/popups/PreingameBoostShelf.h"
#include "presentation/popups/WinConditionViews.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class LevelTargetsPopup : public VexelUIPopup {
public:
    static constexpr const char* blueprintName = "LevelTargets/levelTargetsPopup";

    Ref<Label> _lvlTitleLabel, levelName;
    Ref<SceneNode> hardLvlShema;
    Ref<WinConditionViews> levelTargets;
    Ref<PreingameBoostShelf> PreingameBoosts;
    std::string ifLessEnergyPopup = "GetLifes/fm_GetLifesPopup";

    void Setup(std::shared_ptr<LvlModel> level, bool fromWinPopup = false);
    void SetupLvlNumber(int number); // another one than the level's own
    const std::shared_ptr<LvlModel>& CurrentLevel() const { return lvlModel_; }
    // As it is now: the player may change it until the popup closes.
    std::vector<std::string> StartBoostUsage() const { return PreingameBoosts->Chosen(); }

    void OnPlayButton();
    bool IsCancelLevel() const { return !isLevelLoading_; } // once it is closed
    Event<Ref<LevelTargetsPopup>> onPlayAction;

    static Action<Ref<Popup>> Level(std::shared_ptr<LvlModel> level, bool fromWinPopup = false);

    void onStart() override;
    static void describe(Describe<LevelTargetsPopup>&);

private:
    std::shared_ptr<LvlModel> lvlModel_;
    bool fromWinPopup_ = false, isLevelLoading_ = false;
};

}
