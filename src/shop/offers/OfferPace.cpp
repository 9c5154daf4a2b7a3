/*
 * Keeps three facts: whether an offer has opened in this visit, which lives in memory, and when
 * the last new one opened and who holds the button, which are kept in the prefs. Some methods only
 * ask about them, others change them, so a caller asks first and reports afterwards. Nothing here
 * opens a window or shows a button itself.
 */
#include "shop/offers/OfferPace.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/StoredMoment.h"
#include "core/steplets/TimeUtils.h"
#include "engine/base/Text.h"
#include "goods/billing/BillingManager.h"
#include "lobby/scenarios/Visit.h"

namespace game {

DESCRIBE(OfferPace) { d.implements<IStartService>().creates<IStartService>(); }

namespace {

constexpr int64_t longestRun = 4 * 24 * 3600; // of any offer

// "torn_photo 1767225600"
struct Button {
    std::string offer;
    int64_t until = 0;

    static Button read() {
        Button button;
        auto prefs = D::i<IPersistentPrefs>();
        // With an empty pref the read fails and until stays 0, which isTaken() sees as long past.
        // The parts are split at whitespace, so the name of an offer must contain none.
        std::istringstream(prefs ? prefs->getString(OfferPace::buttonPref, "") : "") >> button.offer >>
            button.until;
        return button;
    }
    // An end further off than the longest run, 345600 seconds, can't be right, as when the clock
    // has been set back, and the button counts as free. An end 86400 seconds ahead holds it, one
    // 400000 ahead doesn't.
    bool isTaken() const {
        int64_t left = until - TimeUtils::getUnixTimeStamp();
        return left > 0 && left <= longestRun;
    }
};

void write(const char* pref, const std::string& text) {
    if (auto prefs = D::i<IPersistentPrefs>()) prefs->setString(pref, text);
}

}

void OfferPace::make() {
    ComponentProvider::registerComponent<OfferPace>(shared_from_this());
    Visit::instance()->began.add({this, [this] { hasOpened_ = false; }});
}

bool OfferPace::canBuy(const std::vector<std::shared_ptr<ProductModel>>& products) {
    auto billing = D::i<BillingManager>();
    // The empty list is refused by itself, since all_of would accept it.
    return billing && billing->isPurchasingAvailable() && !products.empty() &&
           std::ranges::all_of(products, [&](auto& product) {
               if (!product || !billing->shouldHaveRealPrice(product->name())) return false;
               auto price = billing->getProductPrice(product);
               return price && !price->value.empty();
           });
}

bool OfferPace::mayOpen(bool isNew) const {
    return !hasOpened_ &&
           (!isNew || TimeUtils::getUnixTimeStamp() - StoredMoment::unixTime(newestPref) >= newOnesApart);
}

void OfferPace::opened(const std::string& offer, bool isNew) {
    hasOpened_ = true;
    if (isNew) write(newestPref, std::to_string(TimeUtils::getUnixTimeStamp()));
    offerOpened.raise(offer, isNew);
}

bool OfferPace::mayHaveButton(const std::string& offer) const {
    auto button = Button::read();
    return !button.isTaken() || button.offer == offer;
}

// Replaces whoever holds the button, so mayHaveButton() has to be asked before. Repeating the same
// call writes nothing.
void OfferPace::takeButton(const std::string& offer, int64_t until) {
    auto button = Button::read();
    if (button.offer != offer || button.until != until)
        write(buttonPref, offer + " " + std::to_string(until));
}

void OfferPace::leaveButton(const std::string& offer) {
    // Another offer's claim stays untouched.
    if (Button::read().offer == offer) write(buttonPref, "");
}

}
