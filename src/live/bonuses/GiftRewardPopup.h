// A box that has washed ashore. It opens by itself; a tap then takes what is in it, and so does the way back. Also who leaves
// it otherwise has it.
#pragma once

#include "goods/views/GiftBox.h"
#include "ui/popups/BusyPopup.h"

namespace game {

class GiftRewardPopup : public BusyPopup {
public:
    Ref<GiftBox> giftBox;
    Ref<SceneNode> openButton;
    Ref<SceneNode> doubleRewardButton; // may be missing; whatever it asks for calls doubleReward()
    float delayBeforeOpenBox = 0.3f, delayForOpenBox = 0.6f; // seconds

    // `receipt` is what remembers it: saved together with the goods. `mark` names the box: see Claim.
    void initProductModel(std::shared_ptr<ProductModel> product, std::function<UDModifications()> receipt,
                          std::string mark = {});
    void receiveReward();
    void onDoubleRewardClick();
    void doubleReward();                                                      // once
    const std::shared_ptr<ProductModel>& product() const { return product_; } // null: it is paid
    const std::string& mark() const { return mark_; }
    void showTwice(); // somebody else has paid the same once more
    void onCloseButton() override;

    static void describe(Describe<GiftRewardPopup>&);

protected:
    std::string popupShowSound() const override { return "box_ashore"; }
    void onPopupAppeared() override;
    void onHide(PopupState previous, bool isSilent) override;

private:
    Steplet open();
    void showButtons(bool areSeen);
    void grant(bool isSeen);

    std::shared_ptr<ProductModel> product_;
    std::function<UDModifications()> receipt_;
    std::string mark_;
    bool isDoubled_ = false, isGranted_ = false;
};

}
