/*
 * Checks the shipped chain of offers, if there is one, and reports what it finds as problems with
 * their places. One pass gathers the names of the offers, a second checks each complete offer with
 * its products and links, and a third looks for offers that nothing leads to. Missing keys are
 * reported before anything reads them, so the deeper checks can use what find() returns without
 * asking again.
 */
#include "packer/ChainOffers.h"

#include "core/json/BaseModel.h"
#include "core/util/StringTools.h"
#include "packer/OfferedProducts.h"
#include "packer/Yaml.h"

namespace packer {

namespace {

using engine::Type;

// checkOffer() follows the pointers for these keys unasked. A key that it comes to need must be
// added here too.
const std::vector<std::string> offerKeys{"name",      "isEntry",    "duration", "nameLocalization",
                                         "popupName", "buttonName", "products", "links"};
const std::vector<std::string> linkKeys{"next", "delay", "conditions"};

class ChainCheck {
public:
    ChainCheck(const Files& files, const KnownNames& names, Problems& problems)
        : names_(names), products_(files, names), problems_(problems) {}

    void check(const Source& offers) {
        if (offers.list.empty()) return problems_.error(offers.place, "there are no offers");
        // The names are gathered before any link is checked, because a link may lead to an offer
        // further down.
        for (auto& offer : offers.list)
            if (auto* name = offer.find("name")) offers_.push_back(name->word);
        std::set<std::string> reached;
        for (auto& offer : offers.list) {
            if (!hasAll(offer, offerKeys)) continue;
            checkOffer(offer);
            // Only complete links of complete offers count as a way to an offer.
            for (auto& link : offer.find("links")->list)
                if (hasAll(link, linkKeys)) reached.insert(link.find("next")->word);
        }
        for (auto& offer : offers.list) {
            auto *name = offer.find("name"), *isEntry = offer.find("isEntry");
            // An entry needs no link to it, as the chain can start there. Any other offer has to
            // be the "next" of some link.
            if (name && isEntry && isEntry->word != "true" && !reached.contains(name->word))
                problems_.error(name->place, "nothing leads to the offer " + name->word);
        }
    }

private:
    bool hasAll(const Source& source, const std::vector<std::string>& keys) const {
        bool isWhole = true;
        // Goes on after the first gap, so that all missing keys are reported at once.
        for (auto& key : keys) {
            if (source.find(key)) continue;
            problems_.error(source.place, "\"" + key + "\" is missing");
            isWhole = false;
        }
        return isWhole;
    }

    void checkOffer(const Source& offer) {
        auto* popup = offer.find("popupName");
        names_.check("popups", "Offers/" + popup->word, popup->place, problems_);
        auto* button = offer.find("buttonName");
        names_.check("assets", "resources:Widgets/" + button->word, button->place, problems_);
        // Where dataOf() gives null it has already reported why, so the branch is just left out
        // and the remaining lists are still checked.
        for (auto& list : offer.find("products")->list)
            if (auto* data = dataOf(list, "Sales.OfferProductOverride"))
                for (auto& product : data->listOf("products"))
                    if (auto* facts = dataOf(product, "Sales.OfferProduct"))
                        products_.check(*facts->find("product"), *facts->find("fullProduct"), problems_);
        // One link that leads on after a refusal is enough, but all complete links are checked,
        // because checkLink() also reports names that don't exist.
        bool goesOn = false;
        for (auto& link : offer.find("links")->list)
            if (hasAll(link, linkKeys)) goesOn |= checkLink(link);
        if (!goesOn)
            problems_.error(offer.place,
                            "nothing follows " + offer.find("name")->word + " when it is refused");
    }

    // Whether it leads on from any refusal.
    bool checkLink(const Source& link) {
        auto* next = link.find("next");
        // This word stands in place of an offer's name, so it isn't looked up. Going back doesn't
        // count as leading on.
        bool leadsBack = next->word == "PREV_OFFER_OF_THIS";
        if (!leadsBack && !std::ranges::count(offers_, next->word))
            problems_.error(next->place, "there is no offer " + next->word +
                                             game::StringTools::didYouMean(next->word, offers_));
        // Each condition must demand that the offer was not bought. No conditions at all leave
        // this true; a single one with isBought "true", or one without isBought, makes it false.
        bool isForRefused = true;
        for (auto& condition : link.find("conditions")->list) {
            auto* data = dataOf(condition, "Sales.OfferLinkCondition");
            auto* isBought = data ? data->find("isBought") : nullptr;
            isForRefused &= isBought && isBought->word == "false";
        }
        return isForRefused && !leadsBack;
    }

    // Of {"type": "Sales.OfferProduct", "data": {…}}, if it can be read and is of that kind.
    const Source* dataOf(const Source& object, const std::string& kind) const {
        if (!hasAll(object, {"type", "data"})) return nullptr;
        auto *name = object.find("type"), *data = object.find("data");
        // The named type has to exist and be the wanted kind or derive from it, so a subclass is
        // accepted.
        auto *type = Type::find(name->word), *base = Type::find(kind);
        if (!type || !base || !type->isA(*base)) {
            problems_.error(name->place, "there is no " + kind + " " + name->word);
            return nullptr;
        }
        std::vector<std::string> keys;
        // The required keys come from the fields of the type itself: those with a model name and
        // no "optional" tag. A field added to such a class is therefore demanded here without any
        // change to this code.
        for (auto* field : type->fields())
            if (!field->tag(game::modelField).empty() && field->tag("optional").empty())
                keys.push_back(field->tag(game::modelField));
        return hasAll(*data, keys) ? data : nullptr;
    }

    // References, so the names and the problems must outlive the check. It is a temporary in
    // checkChainOffers(), which holds both throughout.
    const KnownNames& names_;
    const OfferedProducts products_;
    Problems& problems_;
    std::vector<std::string> offers_;
};

}

void checkChainOffers(const Files& files, const KnownNames& names, Problems& problems) {
    const std::string file = "shipped/offers.json";
    // Content without such a file is valid and gets no message.
    if (!files.has(file)) return;
    Source source = readYaml(files.readText(file), files.pathOf(file), problems);
    if (auto* offers = source.find("data")) ChainCheck(files, names, problems).check(*offers);
}

}
