/*
 * Checks the special offers in the parameters and reports fields that are missing, words that
 * aren't allowed and names that aren't known. It changes nothing and goes on after a mistake, so
 * one run can show several. An offer's own products and those of its segments pass through the
 * same check.
 */
#include "packer/SpecialOffers.h"

#include "core/util/DateTime.h"
#include "engine/base/Text.h"
#include "packer/OfferedProducts.h"
#include "packer/Parameters.h"

namespace packer {

namespace {

// Null means that the error is already reported, so callers just skip what depends on the value.
const Source* need(const Source& source, const char* key, Problems& problems) {
    auto* value = source.find(key);
    if (!value) problems.error(source.place, "the field " + std::string(key) + " is missing");
    return value;
}

// A missing field is fine here; only a word outside the list is an error.
void checkWord(const Source& source, const char* key, const std::vector<std::string>& words,
               Problems& problems) {
    auto* value = source.find(key);
    if (value && !std::ranges::count(words, value->word))
        problems.error(value->place, std::string(key) + " is one of " + engine::Text::join(words, ", "));
}

void checkProducts(const Source& owner, const OfferedProducts& products, Problems& problems) {
    for (auto& entry : owner.listOf("productNames")) {
        // Both fields are looked up before either is tested, so that two missing ones are both
        // reported.
        auto *product = need(entry, "product", problems), *full = need(entry, "fullPriceProduct", problems);
        if (product && full) products.check(*product, *full, problems);
    }
}

void checkOffer(const Source& offer, const OfferedProducts& products, const KnownNames& names,
                Problems& problems) {
    need(offer, "name", problems);
    need(offer, "durationSeconds", problems);
    // Each field is paired with the list of known names that its word must be in.
    for (auto& [key, list] : {std::pair{"popupName", "popups"}, {"title", "texts"}, {"description", "texts"}})
        if (auto* name = need(offer, key, problems)) names.check(list, name->word, name->place, problems);
    for (auto* key : {"startDateTime", "endDateTime"})
        if (auto* date = need(offer, key, problems);
            date && !game::parseDateTime(date->word, "yyyy-MM-dd HH:mm:ss"))
            problems.error(date->place, date->word + " is no date like 2026-12-20 00:00:00");
    checkWord(offer, "type", {"special", "oneProduct", "oneshot"}, problems);
    checkWord(offer, "periodic", {"Once", "Day", "GameStart"}, problems);
    if (offer.listOf("productNames").empty() && offer.listOf("segments").empty())
        problems.error(offer.place, "the offer sells nothing");
    checkProducts(offer, products, problems);
    for (auto& segment : offer.listOf("segments")) checkProducts(segment, products, problems);
}

}

void checkSpecialOffers(const Files& files, const KnownNames& names, Problems& problems) {
    // What goes wrong while reading is collected here and dropped, or it would be reported twice.
    Problems told; // by checkLiveEvents
    Source parameters = Parameters::read(files, told);
    // Refers into `parameters`, which must therefore live until the loop is done.
    auto& offers = parameters.listOf("specialOffers");
    if (offers.empty()) return;
    OfferedProducts products(files, names);
    for (auto& offer : offers) checkOffer(offer, products, names, problems);
}

}
