/*
 * Remembers the catalogue so that product() can answer from it, and posts the other answers for
 * later.
 */
#include "engine/device/sdk/StoreSdk.h"

#include "engine/base/Workers.h"

namespace engine {

// Doesn't check whether the store still exists: the answers posted here hold only the caller's
// action, not `this`.
void StoreSdk::later(Action<> answer) { Workers::post(std::move(answer)); }

void StoreSdk::start(const std::string&, Action<> done) { later(std::move(done)); }

void StoreSdk::open(const std::vector<Entry>& catalogue, Action<std::string> done) {
    // Replaces the earlier catalogue as a whole, so a product that is missing from the new one is
    // no longer known.
    known_ = catalogue;
    later([done = std::move(done)] { done(""); });
}

std::optional<StoreSdk::Product> StoreSdk::product(const std::string& id) const {
    auto entry = std::ranges::find(known_, id, &Entry::id);
    if (entry == known_.end()) return {};
    // Only id and kind are filled in; isForSale stays false, in line with buy(), which refuses
    // everything.
    return Product{.id = id, .kind = entry->kind};
}

void StoreSdk::buy(const std::string&, const std::string&, Action<Refusal> refused) {
    later([refused = std::move(refused)] { refused(Refusal::Unavailable); });
}

void StoreSdk::restore(Action<> done) { later(std::move(done)); }

}
