// The offer for who has never paid for anything: its window comes back at most every eight hours for two days, and leaves a button
// for an hour each time. "No, thanks" ends it for good, and so does any purchase.
#pragma once

#include "lobby/scenarios/AbstractScenarioItem.h"

namespace game {

class OffersController : public AbstractScenarioItem {
public:
    static constexpr int showHours = 48, delayHours = 8, timeDuration = 3600, lastLevelWithout = 18;
    // The first one is 1 once it is over, the other two are Unix times.
    static constexpr const char *offerFirtsPurchasePref = "offerFirtsPurchasePref",
                                *offerFirtsPurchasePrefFirstTime = "offerFirtsPurchasePrefFirstTime",
                                *offerFirtsPurchasePrefLastShowTime = "offerFirtsPurchasePrefLastShowTime",
                                *offerFirtsPurchaseTimerName = "SpecialOfferTimer",
                                *popupofferFirtsPurchase = "OfferFirstPurchase/offerFirstPurchase",
                                *offerName = "welcome_aboard", *fullPriceProduct = "gold_pack_3";

    Ref<SceneNode> saleObject; // the template of the button beside the island

    static bool isOver(); // for this player
    static void decline();

    bool isPopupScenario() const override { return true; }
    bool checkCondition() override;
    void execute() override;

    void onStart() override;
    static void describe(Describe<OffersController>&);

private:
    static bool isForSale();
    void showPopup();
    void onPopupOpened();
    void showSale();
    void onPaid() { decline(); }
};

}
