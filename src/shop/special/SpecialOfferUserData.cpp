/*
 * Keeps the runs of an offer in prefs and derives its state from them and the clock. Both timers
 * and changes of the expiration lock lead to update(), which corrects, ends or begins runs and
 * then sets the timers again. Purchases are noted in two ways, in a mask and in a pref per product
 * that holds the start of its run; both are joined when they are read.
 */
#include "shop/special/SpecialOfferUserData.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StoredMoment.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/Player.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/profile/UserProfileController.h"
#include "shop/offers/OfferPace.h"
#include "ui/popups/PopupManager.h"

namespace game {

// All hold the start of a run; the last one as the clock said before it was set back.
static constexpr const char *boughtKey = "Bought", *overKey = "Over", *correctedKey = "Corrected";

SpecialOfferUserData::SpecialOfferUserData(const SpecialOfferModel& offerModel) : offerModel_(offerModel) {
    timer_->timeOutEvent().add({this, &SpecialOfferUserData::update});
    cooldownEndTimer_->timeOutEvent().add({this, &SpecialOfferUserData::update});
    expiration_.changed.add({this, &SpecialOfferUserData::update});
}

// Takes off the handlers bound to this object, since the timers are shared and can outlive it. The
// run's timer goes on for whoever still holds it. The destructor calls this too, so it can run
// twice.
void SpecialOfferUserData::retire() {
    isRetired_ = true;
    timer_->timeOutEvent().remove({this, &SpecialOfferUserData::update});
    cooldownEndTimer_->timeOutEvent().remove({this, &SpecialOfferUserData::update});
    expiration_.changed.remove({this, &SpecialOfferUserData::update});
    cooldownEndTimer_->endCount();
}

std::string SpecialOfferUserData::getPrefString(const std::string& key) const {
    auto prefs = D::i<IPersistentPrefs>();
    return prefs ? prefs->getString(offerModel_.name + key, "") : "";
}

int64_t SpecialOfferUserData::getPrefValue(const std::string& key) const {
    return Text::parse<int64_t>(getPrefString(key)).value_or(0);
}

// At once, also in a conversation: purchases tell by it which run they belong to.
void SpecialOfferUserData::setPref(const std::string& key, const std::string& value) {
    auto prefs = D::i<PersistentPrefsManager>();
    // A value that hasn't changed isn't written, so update() can run often without saving each
    // time.
    if (prefs && getPrefString(key) != value) prefs->set(offerModel_.name + key, value, true);
}

bool SpecialOfferUserData::isAvailable() const {
    // An offer without products counts as all bought, as currentProductIndex() finds none, and so
    // isn't available.
    if (!isCurrentDateValid() || isEverythingBought()) return false;
    int level = Player::level();
    if (level < offerModel_.requiredLevel || (offerModel_.untilLevel && level > offerModel_.untilLevel))
        return false;
    auto profile = UserProfileController::instance();
    if (offerModel_.onlyForNotPurchaser && profile && profile->userProfile()->isPurchaser()) return false;
    auto popups = PopupManager::instance();
    if (!popups || remainingTime() <= 0) return false;
    if (!hasPopup_)
        hasPopup_ = popups->isPopupExist(offerModel_.popupName); // the log says once that it doesn't
    return *hasPopup_ && offerModel_.canBeShown();
}

// A run that was begun goes on when other dates come.
bool SpecialOfferUserData::isCurrentDateValid() const {
    int64_t now = TimeUtils::getUnixTimeStamp(), started = timerStartedTimestamp();
    return now >= (started >= 1 ? started : TimeUtils::localToUnixTimeStamp(offerModel_.startDateTime)) &&
           now < TimeUtils::localToUnixTimeStamp(offerModel_.endDateTime);
}

bool SpecialOfferUserData::isOver() const {
    // Started 1000 and Over 1000: the run has ended. Once 5000 is stored as the start, the old
    // mark no longer matches. Without the check for zero, an offer that was never begun would be
    // over.
    return timerStartedTimestamp() > 0 && getPrefValue(overKey) == timerStartedTimestamp();
}

int64_t SpecialOfferUserData::endOfRun() const {
    int64_t started = timerStartedTimestamp();
    // The end date cuts a run short: begun at 1000 for 600 seconds, with the end date at 1300, it
    // ends at 1300.
    return std::min((started > 0 ? started : TimeUtils::getUnixTimeStamp()) + offerModel_.durationSeconds,
                    TimeUtils::localToUnixTimeStamp(offerModel_.endDateTime));
}

int64_t SpecialOfferUserData::remainingTime() const {
    // Can be negative between the end of a run and the update() that notes it.
    return isOver() ? 0 : endOfRun() - TimeUtils::getUnixTimeStamp();
}

bool SpecialOfferUserData::isRunning() const { return timerStartedTimestamp() > 0 && remainingTime() > 0; }

bool SpecialOfferUserData::isInCooldown() const {
    return offerModel_.cooldown > 0 && isOver() && TimeUtils::getUnixTimeStamp() < cooldownEndedTimestamp();
}

void SpecialOfferUserData::markTimerAsStarted() {
    if (isRunning()) return;
    start(TimeUtils::getUnixTimeStamp());
    update();
}

void SpecialOfferUserData::stopTimer() {
    if (!isRunning()) return;
    finish(TimeUtils::getUnixTimeStamp());
    update();
}

// What was bought in the run before is for sale again.
void SpecialOfferUserData::start(int64_t time) {
    // The prefs per product needn't be cleared: they hold the start of an older run and don't
    // match the new one.
    setPref(boughtProductsMaskKey, 0);
    setPref(correctedKey, 0);
    setPref(timerStartedTimestampKey, time);
    // A first guess from the planned end; finish() writes it again from the real one. With 600
    // seconds and a pause of 300, a start at 1000 gives 1600 to 1900; sold out at 1200, it becomes
    // 1200 to 1500.
    if (offerModel_.cooldown > 0) scheduleCooldown(time + offerModel_.durationSeconds);
    offerTimerStarted.raise(this);
}

void SpecialOfferUserData::finish(int64_t time) {
    if (offerModel_.cooldown > 0) scheduleCooldown(time);
    setPref(overKey, timerStartedTimestamp());
    if (auto pace = D::i<OfferPace>()) pace->leaveButton(offerModel_.name);
}

void SpecialOfferUserData::scheduleCooldown(int64_t start) {
    setPref(cooldownStartedTimestampKey, start);
    setPref(cooldownEndedTimestampKey, start + offerModel_.cooldown);
}

// What a clock that ran ahead has noted happened now. So nothing lasts longer than it should.
void SpecialOfferUserData::update() {
    // The order matters: first the clock is corrected, then the run ends, then the next one
    // begins. So a run that ended while the game was closed and the start of the next are handled
    // in one call.
    int64_t now = TimeUtils::getUnixTimeStamp(), started = timerStartedTimestamp();
    if (isRetired_ && isOver() && timer_->isActive())
        timer_->endCountWithTimeout(); // its button may still be there
    if (isRetired_ || started <= 0) return;
    // A locked run stays open even past its time; expiration_.changed leads back here.
    if (!isOver() && !expiration_.isLocked()) {
        // Started 9000, but now it is 4000: the run begins again at 4000. The mask is read first
        // because start() clears it, and 9000 is kept so that a claim made under that start still
        // counts.
        if (started > now) {
            int bought = boughtProductsMask();
            start(now);
            setPref(boughtProductsMaskKey, bought);
            setPref(correctedKey, started); // for purchases that are still on their way
        }
        // Without the check for an empty list, an offer that has no products yet would end at
        // once.
        bool isSoldOut = !offerModel_.productNames().empty() && isEverythingBought();
        // Time that passed after the planned end counts towards the pause.
        if (isSoldOut || now >= endOfRun()) finish(std::min(now, endOfRun()));
    }
    if (isOver() && offerModel_.cooldown > 0) { // the next one
        // A pause noted in the future is pulled back to now, and its end follows the present
        // definition: 1600 to 1900 becomes 1600 to 2200 when the pause is now 600.
        int64_t pauseFrom = std::min(cooldownStartedTimestamp(), now), end = pauseFrom + offerModel_.cooldown;
        if (end != cooldownEndedTimestamp()) scheduleCooldown(pauseFrom);
        constexpr int64_t tick = 1; // a timer is so late at most
        // With the pause over at 1900, a call at 1901 starts the run at 1900, while one at 5000
        // starts it at 5000, so that the player gets its whole length.
        if (now >= end && now < TimeUtils::localToUnixTimeStamp(offerModel_.endDateTime))
            start(now - end > tick ? now : end);
    }
    startTimers();
}

void SpecialOfferUserData::startTimers() {
    if (isOver()) {
        // A sold out run ends before its time, so the timer is ended here and doesn't wait for its
        // count.
        if (timer_->isActive()) timer_->endCountWithTimeout();
        if (isInCooldown())
            cooldownEndTimer_->beginCount(double(cooldownEndedTimestamp() - TimeUtils::getUnixTimeStamp()));
    } else if (remainingTime() > 0) {
        cooldownEndTimer_->endCount();
        timer_->beginCount(double(remainingTime()));
    }
}

Lock SpecialOfferUserData::lockExpiration() { return expiration_.lock(); }

Claim SpecialOfferUserData::claimFor(int productIndex) const {
    // The run's start is taken now, so goods that arrive after the next run has begun don't mark
    // its product. For the offer "rainy", product 2 of a run begun at 1000 is noted as 1000 under
    // "rainyBought2".
    return {.together = {UDModification::createStringUDModification<PersistentPrefModel>(
                offerModel_.name + boughtKey + Text::toText(productIndex),
                PersistentPrefUserData::dataFieldName, Text::toText(timerStartedTimestamp()))},
            .mayWait = false};
}

static int bitOf(int productIndex) {
    constexpr int bits = 32;
    // Product 3 has the value 8. The shift is unsigned because bit 31 doesn't fit a signed int,
    // and the remainder keeps it below the width.
    return int(1u << (unsigned(productIndex) % bits));
}

void SpecialOfferUserData::markProductAsBought(int productIndex) {
    // The bit is stored before update(), which can then see that all is sold and end the run;
    // listeners hear of the purchase after that.
    setPref(boughtProductsMaskKey, boughtProductsMask() | bitOf(productIndex));
    update();
    productBought.raise(this, productIndex);
}

int SpecialOfferUserData::boughtProductsMask() const {
    int mask = int(getPrefValue(boughtProductsMaskKey));
    int64_t started = timerStartedTimestamp(), corrected = getPrefValue(correctedKey);
    for (int i = 0; started > 0 && i < int(offerModel_.productNames().size()); ++i) {
        int64_t run = getPrefValue(boughtKey + Text::toText(i));
        // With a mask of 1 and product 2 noted under this run, the result is 5. Zero is left out
        // because it would match the corrected start, which is 0 in a run that wasn't corrected.
        if (run && (run == started || run == corrected)) mask |= bitOf(i);
    }
    return mask;
}

bool SpecialOfferUserData::isProductBought(int productIndex) const {
    return boughtProductsMask() & bitOf(productIndex);
}
bool SpecialOfferUserData::isEverythingBought() const { return currentProductIndex() < 0; }

int SpecialOfferUserData::currentProductIndex() const {
    // Read once, as the mask is put together from a pref for each product.
    int mask = boughtProductsMask();
    for (int i = 0; i < int(offerModel_.productNames().size()); ++i)
        if (!(mask & bitOf(i))) return i;
    return -1;
}

DateTime SpecialOfferUserData::lastOpenedTime() const {
    return TimeUtils::unixTimeStamp2DateTime(
        StoredMoment::unixTime(offerModel_.name + lastOpenedTimestampKey));
}
void SpecialOfferUserData::setLastOpenTime() {
    setPref(lastOpenedTimestampKey, TimeUtils::getUnixTimeStamp());
}

// "rainy_day,gold_pack_3;barrel,"
std::vector<OfferedProduct> SpecialOfferUserData::productsName() const {
    std::vector<OfferedProduct> products;
    std::string stored = getPrefString(productsNameKey);
    if (stored.empty()) return products;
    for (auto& part : Text::split(stored, ";")) {
        auto names = Text::split(part, ",");
        // Both "barrel," and "barrel" give a product with an empty full price name.
        products.push_back({names[0], names.size() > 1 ? names[1] : ""});
    }
    return products;
}

void SpecialOfferUserData::setProductsName(const std::vector<OfferedProduct>& products) {
    std::vector<std::string> parts;
    // Names mustn't contain a comma or a semicolon, since productsName() splits at them.
    for (auto& [product, fullPriceProduct] : products) parts.push_back(product + "," + fullPriceProduct);
    setPref(productsNameKey, Text::join(parts, ";"));
}

}
