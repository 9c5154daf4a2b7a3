// What is known of a player's runs of one offer: six numbers, from which its state follows at any moment. Times are Unix
// times. The functions that begin with "create" make changes that bring the offer into another state; OfferManager applies them.
#pragma once

#include "data/entities/GEUserData.h"
#include "shop/offers/OfferModel.h"

namespace game {

class OfferUserData : public GEUserData {
public:
    using GEUserData::GEUserData;

    enum class OfferState { inactive, soonToBeStarted, shouldBeStarted, active, expired, somethingWrong };

    OfferState getOfferState(int64_t currentTime) const;

    int64_t timesOffered() const { return offered_.value(); }
    int64_t timesBought() const { return bought_.value(); }
    int64_t timesNotBought() const { return timesOffered() - timesBought(); }
    int64_t nextStartTime() const { return nextStart_.value(); }
    int64_t startTime() const { return start_.value(); }
    int64_t expirationTime() const { return expiration_.value(); }
    int64_t finishedTime() const { return finished_.value(); }

    UDModifications createOnBecameNextValidModification(int64_t time) const;
    UDModifications createOnBecameActiveModifications(int64_t time) const;
    UDModifications createBoughtModifications(int64_t time) const;
    UDModifications createExpiredModification() const;
    UDModifications createFinishedModification(int64_t time) const;
    UDModifications createFinishedPlannedModification() const; // it never ran
    // For what a clock that was ahead has left behind: what lies in the future happened now, no run is longer than the offer's
    // from now, and no pause longer than that. Empty when all is well.
    UDModifications createCorrections(int64_t now, int64_t longestPause) const;

    static void describe(Describe<OfferUserData>&);

private:
    std::shared_ptr<const OfferModel> offer() const;
    UDModification::Pointer change(const GEUDFieldNumeric& field, UDChange change) const;

    GEUDFieldNumeric offered_{*this, "offered", 0, SyncStrategy::Delta},
        bought_{*this, "bought", 0, SyncStrategy::Delta};
    GEUDFieldNumeric nextStart_{*this, "next_start_time",        0, SyncStrategy::LastChange,
                                0,     GEUDFieldNumeric::maxTime};
    GEUDFieldNumeric start_{*this, "start_time", 0, SyncStrategy::LastChange, 0, GEUDFieldNumeric::maxTime};
    GEUDFieldNumeric expiration_{*this, "expiration_time",        0, SyncStrategy::LastChange,
                                 0,     GEUDFieldNumeric::maxTime};
    GEUDFieldNumeric finished_{*this, "finished_time",          0, SyncStrategy::LastChange,
                               0,     GEUDFieldNumeric::maxTime};
};

}
