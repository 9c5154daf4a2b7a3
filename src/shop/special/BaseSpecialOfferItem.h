// What the steps of the lobby that show special offers have in common: they choose one, open its popup, and give it an icon with
// its time beside the island.
#pragma once

#include "lobby/panels/BaseLobbyIcon.h"
#include "lobby/scenarios/AbstractScenarioItem.h"
#include "shop/special/SpecialOfferModel.h"
#include "ui/bundles/AssetReference.h"
#include "ui/popups/Popup.h"

namespace game {

class BaseSpecialOfferItem : public AbstractScenarioItem {
public:
    using Offer = std::shared_ptr<SpecialOfferModel>;

    AssetReference offerIconRef; // may be empty

    bool isPopupScenario() const override { return opensPopup_; }
    LobbyTurn turn() const override { return LobbyTurn::Offer; } // also before it knows whether it opens one
    bool checkCondition() override;
    // The one that it chose last, as long as it is available, or else one of those that anybody may choose. Null: there is none.
    virtual Offer offerModel();

    static void describe(Describe<BaseSpecialOfferItem>&);

protected:
    const Offer& offer() const { return offer_; } // of the last question
    // For this player, and no other greedy one runs.
    static bool isAvailable(const Offer& offer);
    static bool isNewDay(const SpecialOfferModel& offer); // for one of each day, since its popup was opened
    static bool shouldOpenPopup(const SpecialOfferModel& offer);
    // By itself: it is due, everything can be bought, and offers don't come too often.
    static bool mayOpenPopup(const SpecialOfferModel& offer);
    static bool mayHaveIcon(const SpecialOfferModel& offer);
    bool hasIcon() const { return !offerIconRef.isEmpty(); }

    // `ended` comes once, however it ends.
    void openPopup(const Offer& offer, Action<> ended);
    void onIconClicked(const Offer& offer);
    Ref<BaseLobbyIcon> addIcon(const Offer& offer);

private:
    static void onOpened(const Offer& offer, const Ref<Popup>& popup, bool isByItself);

    std::string lastOffer_;
    Offer offer_;
    bool opensPopup_ = false; // it would, at the last question
};

}
