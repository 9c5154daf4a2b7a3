// A gift box with some of a boost. It opens by itself, and gives them as it closes: once, together with the mark that it did.
#pragma once

#include "goods/views/GiftBox.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class FreeBoosterPopup : public VexelUIPopup {
public:
    Ref<GiftBox> giftBox;

    void initPopup(const std::string& resource, int amount, const std::string& mark); // a persistent pref

    static void describe(Describe<FreeBoosterPopup>&);

protected:
    void onPopupAppeared() override;
    void onHide(PopupState previous, bool isSilent) override;

private:
    Steplet open();

    std::string resource_, mark_;
    int amount_ = 0;
};

}
