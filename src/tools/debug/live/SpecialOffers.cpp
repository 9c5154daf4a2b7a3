/*
 * Wipes what is stored about the player's dealings with each special offer, and its pauses too if
 * asked.
 */
#include "tools/debug/live/SpecialOffers.h"

#include "core/registry/ComponentProvider.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "shop/special/SpecialOfferManager.h"
#include "shop/special/SpecialOfferUserData.h"

namespace game {

void SpecialOffers::forget(bool alsoPauses) {
    using Data = SpecialOfferUserData;
    auto offers = D::i<SpecialOfferManager>();
    auto prefs = D::i<PersistentPrefsManager>();
    // Both managers are needed; without either one nothing is changed.
    if (!offers || !prefs) return;
    std::vector<std::string> keys{Data::boughtProductsMaskKey, Data::timerStartedTimestampKey,
                                  Data::lastOpenedTimestampKey};
    // The pause times are separate keys, so a caller passing false clears purchases and timers but
    // keeps running pauses.
    if (alsoPauses)
        keys.insert(keys.end(), {Data::cooldownStartedTimestampKey, Data::cooldownEndedTimestampKey});
    for (auto& offer : offers->getAllSpecialOffers()) {
        // Keys are the offer's name followed by a shared suffix, so each offer has its own set.
        for (auto& key : keys) prefs->setInt(offer->name + key, 0);
        prefs->set(offer->name + Data::productsNameKey, "");
        // Clearing the stored start time is not enough by itself, so the timer held in userData is
        // stopped as well.
        offer->userData->stopTimer();
    }
}

}
