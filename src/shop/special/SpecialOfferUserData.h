// How far the player is with a special offer, and its clocks. All is stored in persistent prefs named like the offer.
//
// A run lasts `durationSeconds`, or until everything is bought. An offer with a pause comes back after it; the next run begins at
// once then, or, when nobody played, with the start of the game.
//
// What a purchase leaves behind is saved with its goods: see claimFor(). So what was paid for is known after a kill, too.
#pragma once

#include "core/steplets/NotScriptletTimer.h"
#include "engine/base/Lock.h"
#include "goods/claims/Claims.h"
#include "shop/special/SpecialOfferModel.h"

namespace game {

class SpecialOfferUserData {
public:
    static constexpr const char *boughtProductsMaskKey = "BoughtMask",
                                *timerStartedTimestampKey = "TimerStarted",
                                *cooldownStartedTimestampKey = "CooldownStarted",
                                *cooldownEndedTimestampKey = "CooldownEnded",
                                *lastOpenedTimestampKey = "LastOpened", *productsNameKey = "ProductsName";

    // Nothing runs before the first update().
    explicit SpecialOfferUserData(const SpecialOfferModel& offerModel);
    SpecialOfferUserData(const SpecialOfferUserData&) = delete;
    ~SpecialOfferUserData() { retire(); }

    Event<SpecialOfferUserData*, int> productBought;
    Event<SpecialOfferUserData*> offerTimerStarted;

    bool isAvailable() const; // for this player, now
    bool isCurrentDateValid() const;
    bool isRunning() const;        // it was begun, and has time left
    bool isInCooldown() const;     // between two runs
    int64_t remainingTime() const; // seconds; of one that was never begun all that it would have

    void markTimerAsStarted(); // begins a run, unless one goes on
    void stopTimer();          // ends it
    std::shared_ptr<NotScriptletTimer> timer() const {
        return timer_;
    }                                    // to the end of the run, however it ends
    [[nodiscard]] Lock lockExpiration(); // while a store is asked the run doesn't end
    void update(); // brings all in line with the clock, and with what was bought elsewhere
    void retire(); // another definition has taken its place: it writes no more

    Claim claimFor(int productIndex) const; // for who sells that product
    void markProductAsBought(int productIndex);
    bool isProductBought(int productIndex) const;
    int boughtProductsMask() const; // a bit for each product of this run, or of the last one
    bool isEverythingBought() const;
    int currentProductIndex() const; // the first that is still for sale, or -1

    // Unix times; 0: never.
    int64_t timerStartedTimestamp() const { return getPrefValue(timerStartedTimestampKey); }
    int64_t cooldownStartedTimestamp() const { return getPrefValue(cooldownStartedTimestampKey); }
    int64_t cooldownEndedTimestamp() const { return getPrefValue(cooldownEndedTimestampKey); }
    DateTime lastOpenedTime() const; // UTC
    void setLastOpenTime();

    std::vector<OfferedProduct> productsName() const; // those that were chosen for this player
    void setProductsName(const std::vector<OfferedProduct>& products);

private:
    int64_t getPrefValue(const std::string& key) const;
    std::string getPrefString(const std::string& key) const;
    void setPref(const std::string& key, const std::string& value);
    void setPref(const std::string& key, int64_t value) { setPref(key, Text::toText(value)); }

    bool isOver() const; // the run that was begun last
    int64_t endOfRun() const;
    void start(int64_t time);
    void finish(int64_t time);
    void scheduleCooldown(int64_t start);
    void startTimers();

    const SpecialOfferModel& offerModel_;
    std::shared_ptr<NotScriptletTimer> timer_ = NotScriptletTimer::create(),
                                       cooldownEndTimer_ = NotScriptletTimer::create();
    Lockable expiration_;
    mutable std::optional<bool> hasPopup_;
    bool isRetired_ = false;
};

}
