/*
 * Answers whether an offer runs, can be shown and can be sold, and turns it into JSON for the
 * preferences. Running is asked of the user data, texts and pictures of the game's own resources,
 * and prices of the product models and the billing. isForSale() builds on areAllPricesLoaded(),
 * which puts each product name through hasPrice(). toJson() writes the keys that
 * SpecialOfferLoader defines, so a saved offer takes the same way back as one of the parameters.
 */
#include "shop/special/SpecialOfferModel.h"

#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/assets/Assets.h"
#include "goods/billing/BillingManager.h"
#include "models/config/SimpleModificationsStringParser.h"
#include "shop/special/SpecialOfferLoader.h"
#include "shop/special/SpecialOfferUserData.h"

namespace game {

SpecialOfferModel::SpecialOfferModel() = default;
SpecialOfferModel::~SpecialOfferModel() = default;

// Needs user data, unlike initProductNames(), which only fills the list. The member is passed on,
// since the parameter is empty after the move.
void SpecialOfferModel::setProductNames(std::vector<OfferedProduct> products) {
    productNames_ = std::move(products);
    userData->setProductsName(productNames_);
}

bool SpecialOfferModel::isActive() const { return userData && userData->isRunning(); }

bool SpecialOfferModel::canBeShown() const {
    // An empty key asks for no text and passes; a key without a translation makes the offer unfit
    // to be shown.
    auto hasText = [](const std::string& key) { return key.empty() || Localization::exists(key); };
    auto hasPicture = [](const OfferedProduct& pair) {
        // The picture goes by the product that is sold, not by the full price one: "rainy_day"
        // needs "offers/buttons/rainy_day".
        return Assets::builtIn()->has("offers/buttons/" + pair.left);
    };
    return hasText(title) && hasText(description) && std::ranges::all_of(productNames_, hasPicture);
}

void SpecialOfferModel::setStartedOffer() {
    if (offerPeriodicType == OfferPeriodicType::GameStart) isPopupOpened_ = true;
}

bool SpecialOfferModel::hasPrice(const std::string& productName) const {
    auto product = D::i<AbstractGEManager>()->getModelManager()->getModel<ProductModel>(productName);
    if (!product) return false;
    auto billing = D::i<BillingManager>();
    // A product without a real price counts as priced when it has a cost in the game's currency;
    // the store isn't asked for it.
    if (!billing->shouldHaveRealPrice(productName)) return !product->inGameCurrencyModifications.empty();
    auto price = billing->getProductPrice(product);
    if (price && !price->empty && !price->value.empty()) return true;
    // insert() tells whether the name is new, so repeated questions log a missing price once for
    // each product of this offer.
    if (withoutPrice_.insert(productName).second) DebugConsole::log("Not loaded for product " + productName);
    return false;
}

bool SpecialOfferModel::areAllPricesLoaded() const {
    auto data = D::i<AbstractGEManager>();
    // hasPrice() uses both services without a check, so they are checked here, before the first
    // product.
    if (!data || !data->getModelManager() || !D::i<BillingManager>()) return false;
    auto havePrices = [this](const std::vector<OfferedProduct>& products) {
        return std::ranges::all_of(products, [this](auto& pair) {
            return hasPrice(pair.left) && (pair.right.empty() || hasPrice(pair.right));
        });
    };
    // The segments count too, whichever fits the player: one missing price in any of them makes
    // the whole answer false. An empty list passes.
    return havePrices(productNames_) && std::ranges::all_of(segments, havePrices, &Segment::productNames);
}

bool SpecialOfferModel::isForSale() const {
    auto billing = D::i<BillingManager>();
    return billing && billing->isPurchasingAvailable() && areAllPricesLoaded();
}

UDModifications SpecialOfferModel::getModifications() const {
    UDModifications all;
    // Each element is an object that may name several resources. Two elements with two members
    // each mean four calls of the parser, whose results are joined in that order.
    for (const JSONNode& element : modifications.childs())
        for (auto& [resource, value] : element.members())
            std::ranges::move(
                SimpleModificationsStringParser::createResourceModification(resource, value.value()),
                std::back_inserter(all));
    return all;
}

JSONNode SpecialOfferModel::toJson() const {
    using Keys = SpecialOfferLoader;
    JSONArray products;
    for (auto& [product, fullPriceProduct] : productNames_) {
        JSONClass entry;
        entry[Keys::productNameKey] = product;
        entry[Keys::fullPriceProductNameKey] = fullPriceProduct;
        products.add(entry);
    }
    JSONClass json;
    json[Keys::nameKey] = name;
    json[Keys::popupNameKey] = popupName;
    json[Keys::productsNamesKey] = products;
    json[Keys::modificationsNamesKey] = modifications;
    json[Keys::startDateTimeKey] = toText(startDateTime);
    json[Keys::endDateTimeKey] = toText(endDateTime);
    // Numbers go out as text. An offer without an upper level keeps the largest int here, not 0,
    // and both mean no bound.
    json[Keys::durationSecondsKey] = Text::toText(durationSeconds);
    json[Keys::requiredLevelKey] = Text::toText(requiredLevel);
    json[Keys::untilLevelKey] = Text::toText(untilLevel);
    json[Keys::typeKey] = SpecialOfferLoader::nameOf(type);
    json[Keys::isGenericKey] = generic ? "True" : "False";
    json[Keys::titleKey] = title;
    json[Keys::descriptionKey] = description;
    json[Keys::periodicKey] = SpecialOfferLoader::nameOf(offerPeriodicType);
    return json;
}

}
