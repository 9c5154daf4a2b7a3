// Offers to go on with a level that has no moves, or no time, left. Each time in one level the next offer counts, the last
// one for ever. It closes its popup when the player has paid.
//
// What was bought is the player's, and the level's boosts use it at once. They take it with the next move, or the next
// second of a level against the clock; until then it can't be lost.
#pragma once

#include "engine/ui/Label.h"
#include "goods/products/InAppCurrencyProductController.h"
#include "level/boosts/BoostSwitcher.h"
#include "ui/popups/Popup.h"

namespace game {

class PreLoseController : public Scriptlet {
public:
    // Products of what the boosts of a level use.
    std::vector<std::string> movesOffers, secondsOffers, fuseOffers;
    std::string movesFilm, secondsFilm, fuseFilm; // for a film
    Ref<InAppCurrencyProductController> buyButton;
    Ref<Label> amount, filmAmount;                 // that the offers give
    Ref<SceneNode> movesView, secondsView;         // one is seen
    Ref<SceneNode> filmMovesView, filmSecondsView; // likewise, on the film's button
    Ref<SceneNode> boostViews;                     // a child for each boost, by its name

    // `counter`: how often the player was asked in this level, with this time.
    void initialize(std::shared_ptr<InGameResource> resource, int counter, const Ref<Popup>& popup);
    const std::string& offerFor(const InGameResource& resource, int counter) const; // the product
    std::shared_ptr<ProductModel> filmOffer() const;
    // The level's boosts use these goods, and it goes on.
    void restoreWith(const ProductModel& goods);
    // What was bought in a level that the player never played on. False: that isn't enough.
    static bool useWhatIsLeft(const AbstractInGameCycleController& session);
    bool isOverchargingInGameResource() const { return isRestored_; } // the level goes on
    int preloseCounter() const { return counter_; }

    void onPurchased();

    static void describe(Describe<PreLoseController>&);

private:
    struct Offer {
        Ref<Boost> boost;
        int amount;
    };
    static std::vector<Offer> offersOf(const ProductModel& product);

    std::shared_ptr<InGameResource> resource_;
    Ref<Popup> prelosePopup_;
    int counter_ = 0;
    bool isRestored_ = false;
};

}
