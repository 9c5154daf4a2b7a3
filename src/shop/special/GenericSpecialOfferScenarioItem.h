// Opens the popup of a special offer when that is due, and gives those that run their icon. Once in a visit to the lobby.
#pragma once

#include "shop/special/BaseSpecialOfferItem.h"

namespace game {

class GenericSpecialOfferScenarioItem : public BaseSpecialOfferItem {
public:
    bool isRemovable() const override { return true; }
    void execute() override;
    void show(const Offer& offer, Action<> ended = {}); // opens its popup; then it has its icon

    static void describe(Describe<GenericSpecialOfferScenarioItem>&);

private:
    Steplet run();
};

}
