// Only gives a special offer its icon, at the start of a lobby; the popup opens with a tap on it.
#pragma once

#include "shop/special/BaseSpecialOfferItem.h"

namespace game {

class GenericSpecialOfferStartScenario : public BaseSpecialOfferItem {
public:
    bool activateByIcon = false; // the offer's time begins with its icon

    bool isRemovable() const override { return true; }
    bool isPopupScenario() const override { return false; }
    bool checkCondition() override { return isAvailable(offerModel()); }
    void execute() override;

    static void describe(Describe<GenericSpecialOfferStartScenario>&);
};

}
