// Offers to go on with a level that has no moves, or no time, left. Each time in one level the next offer counts, the last
// one for ever. It closes its popup when the player has paid.
#pragma once

#include "level/goals/InGameResource.h"
#include "ui/popups/Popup.h"
#include "ui/widgets/InAppCurrencyProductController.h"

namespace game {

class PreLoseController : public Scriptlet {
public:
    // Products whose modifications say how many "additionalMoves" or "additionalSeconds" they give, and which boosts help at
    // once.
    std::vector<std::string> movesOffers, secondsOffers;
    Ref<InAppCurrencyProductController> buyButton;
    Ref<Label> amount;                     // that the offer gives
    Ref<SceneNode> movesView, secondsView; // one is seen
    Ref<SceneNode> boostViews;             // a child for each boost, by its name

    // `counter`: how often the player was asked in this level, with this time.
    void initialize(std::shared_ptr<InGameResource> resource, int counter, const Ref<Popup>& popup);
    const std::string& offerFor(const InGameResource& resource, int counter) const; // the product
    bool isOverchargingInGameResource() const { return isRestored_; }               // the level goes on
    int preloseCounter() const { return counter_; }

    void onPurchased();

    static void describe(Describe<PreLoseController>&);

private:
    int offered() const;
    std::vector<std::string> offeredBoosts() const;

    std::shared_ptr<InGameResource> resource_;
    Ref<Popup> prelosePopup_;
    int counter_ = 0;
    bool isRestored_ = false;
};

}
