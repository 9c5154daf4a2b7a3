// The pig's window: what is in it, how far it is, and until when it can be opened. Whoever buys it gets exactly the gold that
// stands there, whatever happens while the store asks.
#pragma once

#include "goods/products/RealCurrencyProductController.h"
#include "goods/views/FlyingRewardAnimation.h"
#include "goods/views/ResourceViewFactoryMap.h"
#include "live/events/framework/SinglePlayerEventMainPopup.h"
#include "live/events/piggybank/PiggyBankController.h"

namespace game {

class PiggyBankProgressPopup : public SinglePlayerEventMainPopup {
public:
    bool isOffer = false;                  // only says what can be bought: it needs no pig, counter or bar
    std::vector<Ref<SceneNode>> safesView; // too little in it, can be opened, full
    Ref<SceneNode> shards;                 // once it is open
    Ref<Label> blobCounter, about;
    Ref<SceneNode> fullSign, continueButton, buyButton;
    Ref<Label> middleBlobLabel, maxBlobLabel; // of the bar
    Ref<ResourceViewFactoryMap> resourceFactory;
    Ref<RealCurrencyProductController> productController;
    double counterIncrementTime = 1; // seconds

    void objectiveInit(const PopupArguments& arguments) override;
    void onDestroy() override;
    static void describe(Describe<PiggyBankProgressPopup>&);

protected:
    void fillProgressBar() override;
    void onTimeoutEvent(ITimer* timer) override;
    bool isReadyToClose(bool isOpenNewPopup, bool isCloseButton) override;

private:
    using Sender = Ref<BaseProductController>;

    void showSafe();
    std::string aboutText() const;
    void setUpProduct();
    void onPurchasingBegan(Sender);
    void onPurchaseComplete(Sender);
    void onNotBought(Sender);
    void payOut();
    void onPaidOut();

    Ref<PiggyBankController> pig_;
    int gold_ = 0; // when it was opened
    Lock counters_;
    std::shared_ptr<FlyingRewardAnimation> flight_;
};

}
