// The chain of offers in the lobby: after a lost level the popup of an offer that is due, and beside the island the button of the
// one that runs.
#pragma once

#include "lobby/ports/IOfferController.h"
#include "lobby/scenarios/AbstractScenarioItem.h"
#include "shop/offers/OfferButton.h"

namespace game {

class OfferLobbyController : public AbstractScenarioItem, public IOfferController {
public:
    std::string buttonsFolder = "Widgets"; // where the blueprints of the buttons are
    int minLevel = 50;                     // so many levels have to be won; the parameter "offers" says it

    void initOfferLobbyController() override;
    void showPopup(const std::shared_ptr<OfferModel>& offer, Action<> over = {}); // `over` in any case

    bool isPopupScenario() const override { return true; }
    bool checkCondition() override;
    void execute() override;

    void onCreate() override;
    void onFrame() override;
    void onDestroy() override;
    static void describe(Describe<OfferLobbyController>&);

private:
    std::shared_ptr<OfferModel> dueOffer() const;
    bool canOfferBeShown() const;
    static bool pricesLoaded(const OfferModel& offer);
    void updateButton();

    bool isInited_ = false;
    double nextLook_ = 0;               // at what can be bought
    std::shared_ptr<OfferModel> shown_; // has the button
};

}
