// Offers a reward for a film. The conditions and what comes of it stand beside it:
//
//   - use: Widgets/FilmButton
//     parts:
//       - AdsAvailabilityValidator: {location: WinReward}
//       - LvlCompleteRewardMultiplyAction: {popup: ../../..}
//
// A film that wasn't seen to its end changes nothing: the offer is there again.
#pragma once

#include "data/entities/UDModification.h"
#include "engine/ui/Button.h"
#include "goods/adverts/AdShowResult.h"
#include "goods/adverts/AdsAvailabilityValidator.h"
#include "goods/adverts/AdvertisementWatchCompleteAction.h"
#include "ui/view/OnOffObjects.h"

namespace game {

class RewardedAdButton : public Scriptlet {
public:
    bool isNeedDisableButton = true; // after a film
    bool returnInteractable = false; // likewise, it can be pressed again
    bool forceRevalidate = false;    // and its conditions are asked anew
    bool isNeedAddVisitModel = true; // remembers each time when there was an offer
    OnOffObjects adsAvailableObjects;

    UDModifications reward; // what the last film has brought, for actions that show it

    Event<> availabilityChanged;
    Event<bool> watched; // to its end

    bool canBeClicked() const { return isAvailable_; }
    void setAdsUnavailableCallback(Action<> callback); // for a press while there is no film
    void revalidate();                                 // what its conditions ask for has changed

    void onClick();

    void onCreate() override;
    void onEnable() override { revalidate(); }
    static void describe(Describe<RewardedAdButton>&);

private:
    void onStatusChanged(bool isAvailable);
    void updateView();
    void setViewStatus(bool isAvailable);
    void onWatched(bool isWatched);

    Ref<Button> button_;
    Ref<AdsAvailabilityValidator> validator_;
    std::vector<Ref<AdvertisementWatchCompleteAction>> actions_;
    Action<> adsUnavailable_;
    bool isAvailable_ = false, isWatching_ = false;
};

}
