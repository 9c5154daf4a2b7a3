// The end of a lost level: how far the player came with each goal, and another try, with boosts for it. Who has lost it
// often and can pay for it may also leave the level behind, as if it were won.
#pragma once

#include "goods/products/InAppCurrencyProductController.h"
#include "presentation/popups/PreingameBoostShelf.h"
#include "presentation/popups/WinConditionViews.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class AbstractInGameCycleController;

class LosePopup : public VexelUIPopup {
public:
    static constexpr int lossesUntilSkip = 5;

    Ref<Label> lvlTitleLabel, message;
    Ref<WinConditionViews> targets, missing; // the second when it was near: only that, and large
    Ref<PreingameBoostShelf> preingameBoosts;
    Ref<InAppCurrencyProductController> productController;      // sells the way past the level
    std::string getLifesResource = "GetLifes/fm_GetLifesPopup"; // for a player without lives

    static bool canSkip(const LvlModel& level);
    void setup(const AbstractInGameCycleController& session);
    void onReplayButton();
    void onSkipBought();
    // Once it is closed:
    bool isReplayRequest() const { return isReplayRequest_; }
    bool isSkipLvl() const { return isSkipLvl_; }

    void onStart() override;
    static void describe(Describe<LosePopup>&);

private:
    void offerSkip(const std::shared_ptr<LvlModel>& level);

    bool isReplayRequest_ = false, isSkipLvl_ = false;
};

}
