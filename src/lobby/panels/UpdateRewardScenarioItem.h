// After an update of the game: a gift, unless only small things have changed, and what the running events need of the new
// version is fetched. The highest version that the player has seen is kept with their progress and in their profile.
#pragma once

#include "lobby/scenarios/AbstractScenarioItem.h"

namespace game {

class ProductModel;

class UpdateRewardScenarioItem : public AbstractScenarioItem {
public:
    static constexpr const char* regularUpdateReward = "reward_update";            // the product
    static constexpr const char* higherUserAppVersionKey = "higherUserAppVersion"; // the pref

    std::string updateRewardPopup = "UpdateInfoPopup/UpdateInfoPopup";

    bool checkCondition() override { return needToGiveReward_; }
    void execute() override;

    void onStart() override { startSteplet(start()); }
    static void describe(Describe<UpdateRewardScenarioItem>&);

private:
    using Version = std::vector<int>; // compared from the left; one with more parts is higher

    static std::optional<Version> parse(const std::string& text);
    static std::shared_ptr<ProductModel> getProduct(const std::string& productName);
    Steplet start();
    void finish();

    bool needToGiveReward_ = false;
    Version lastVersion_, currentVersion_;
};

}
