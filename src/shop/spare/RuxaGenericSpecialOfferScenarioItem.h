// Stays in the lobby's queue, so that one offer may follow the other in a visit. Each gets its icon while its popup is open.
#pragma once

#include "shop/special/BaseSpecialOfferItem.h"

namespace game {

class RuxaGenericSpecialOfferScenarioItem : public BaseSpecialOfferItem {
public:
    bool checkCondition() override;
    void execute() override;

    static void describe(Describe<RuxaGenericSpecialOfferScenarioItem>&);

private:
    Steplet showIcon(Offer offer);

    Ref<BaseLobbyIcon> icon_;
};

}
