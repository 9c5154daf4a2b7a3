// The button that leads to the next level: it opens the level's goals, and before them maybe the offer of an amulet. When the
// levels are used up it leads to the night sky, as long as a star there is dark, then to the levels of an event, and at last to
// a word of thanks.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "lobby/ports/IPlayButton.h"
#include "models/catalogue/LvlModel.h"
#include "presentation/popups/LevelTargetsPopup.h"

namespace game {

class BigPlayButton : public Scriptlet, public virtual IPlayButton {
public:
    static constexpr const char* noLevelsPopup = "ChestPopups/StayWIthUsPopup";

    std::string levelTargetsPopup = LevelTargetsPopup::blueprintName;
    Ref<Label> levelLabel;
    Ref<Label> noLevelLabel; // in its place when nothing is left to play
    Ref<SceneNode> hardLvlButtonImage;

    void updateLevel() override;
    void setUp(std::shared_ptr<LvlModel> level, bool isChest);
    const std::shared_ptr<LvlModel>& lvlModel() const { return lvlModel_; }

    void click(); // unless a popup is open
    void hardClick() override;
    std::string nextStep() const override;

    void onCreate() override;
    void onStart() override;
    void onFrame() override;
    static void describe(Describe<BigPlayButton>&);

private:
    static constexpr int lastLevelWithoutOffers = 25; // up to it only the end of a level offers amulets

    void onProgressSynced();
    bool isMainWayOver() const { return isChest_ || !lvlModel_; }
    void showLevel();
    void showNextStep();
    Steplet showHardLevel(std::shared_ptr<LvlModel> level);
    std::string popupName() const { return isMainWayOver() ? noLevelsPopup : levelTargetsPopup; }
    bool offerAmulet();
    void openLevel();
    void onPopupGone() { clicked_ = false; }

    std::shared_ptr<LvlModel> lvlModel_; // null: none is left
    bool isChest_ = false;
    bool clicked_ = false; // until the popup that a tap has opened is gone
};

}
