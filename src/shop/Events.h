// What the shop tells; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game {

struct OfferEvent { // of the chain of offers; times are Unix times
    std::string offerName;
    int64_t startTime = 0, expirationTime = 0;
    static void describe(Describe<OfferEvent>&);
};

struct OfferActivated : OfferEvent { // the player sees it for the first time
    static constexpr const char* eventName = "Offer.Activated";
};

struct OfferShown : OfferEvent {
    static constexpr const char* eventName = "Offer.Shown";
    std::string displayName;
    static void describe(Describe<OfferShown>&);
};

struct OfferFinished : OfferEvent {
    static constexpr const char* eventName = "Offer.Finished";
    int64_t finishTime = 0;
    static void describe(Describe<OfferFinished>&);
};

struct OfferButtonClicked : OfferEvent {
    static constexpr const char* eventName = "Offer.ButtonClicked";
    std::string buttonName;
    static void describe(Describe<OfferButtonClicked>&);
};

}
