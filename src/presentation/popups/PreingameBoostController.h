// A boost that the player may choose for the next level. It shows how many there are, a tick once it is chosen, and the
// way to buy one. What was bought for it is chosen by itself after a moment. An unlimited one is always chosen.
#pragma once

#include "data/resources/ResourceUserData.h"
#include "engine/ui/Label.h"
#include "models/catalogue/LvlModel.h"
#include "ui/widgets/IResourceCounter.h"

namespace game {

class PreingameBoostController : public Scriptlet, public virtual IResourceCounter {
public:
    static constexpr double choosingDelay = 2; // seconds after a purchase

    std::string resourceName_;
    std::string purchasePopup;
    Ref<SceneNode> inactiveWidget; // the lock
    Ref<Label> unlockFromLabel;
    Ref<SceneNode> purchaseButton, countBadge, activeLabel;
    Ref<Label> countLabel, infiniteResourceView; // the second: the time that is left

    const std::string& resourceName() const { return resourceName_; }
    int unlockingLevelNumber() const; // levels below it go without this boost
    void setLevelNumber(int number);  // of the level that is to be played, from 1
    bool isLocked() const { return isLocked_; }
    bool boostUsage() const { return isChosen_; }
    void setBoostUsage(bool isChosen);
    Event<Ref<PreingameBoostController>> boostUsageChanged;

    void onEnableClick();

    void freeze() override { isFrozen_ = true; }
    double unfreeze() override;

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<PreingameBoostController>&);

private:
    void onResourceChanged();
    void chooseBought();
    void show();

    std::shared_ptr<ResourceUserData> resource_;
    bool isChosen_ = false, isLocked_ = false, isBought_ = false, isFrozen_ = false;
    int count_ = 0; // that is seen
};

}
