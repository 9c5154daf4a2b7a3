// A boost that the player may choose for the next level. It shows how many there are, a tick once it is chosen, and the
// way to buy one. What was bought for it is chosen by itself after a moment. An unlimited one is always chosen.
#pragma once

#include "data/resources/ResourceUserData.h"
#include "engine/ui/Label.h"
#include "models/catalogue/LvlModel.h"

namespace game {

class PreingameBoostController : public Scriptlet {
public:
    static constexpr double ChoosingDelay = 2; // seconds after a purchase

    std::string _resourceName;
    std::string purchasePopup;
    Ref<SceneNode> inactiveWidget; // the lock
    Ref<Label> unlockFromLabel;
    Ref<SceneNode> PurchaseButton, countBadge, _activeLabel;
    Ref<Label> countLabel, infiniteResourceView; // the second: the time that is left

    const std::string& ResourceName() const { return _resourceName; }
    int UnlockingLevelNumber() const; // levels below it go without this boost
    void SetLevelNumber(int number);  // of the level that is to be played, from 1
    bool IsLocked() const { return isLocked_; }
    bool BoostUsage() const { return isChosen_; }
    void SetBoostUsage(bool isChosen);
    Event<Ref<PreingameBoostController>> BoostUsageChanged;

    void OnEnableClick();

    void onStart() override;
    void onFrame() override;
    void onDestroy() override;
    static void describe(Describe<PreingameBoostController>&);

private:
    void onResourceChanged();
    void chooseBought();
    void show();

    std::shared_ptr<ResourceUserData> resource_;
    bool isChosen_ = false, isLocked_ = false, isBought_ = false;
};

}
