/*
 * Joins the goods of a bonus product to those of the main one, so that one purchase brings both.
 * The longer setup has the base set up the main product first, since the bonus is added to what
 * productController then holds.
 */
#include "shop/spare/BonusPackSpecialOfferPopup.h"

#include "data/entities/Resources.h"
#include "data/resources/ResourceModel.h"
#include "shop/special/SpecialOfferSale.h"

namespace game {

DESCRIBE(BonusPackSpecialOfferPopup) {
    d.base<GenericSpecialOfferPopup>();
    d.field("bonusProductController", &BonusPackSpecialOfferPopup::bonusProductController);
    d.field("bonusResourceFactory", &BonusPackSpecialOfferPopup::bonusResourceFactory);
}

void BonusPackSpecialOfferPopup::setup(std::shared_ptr<SpecialOfferModel> offer,
                                       const std::string& productName, const std::string& bonusProductName) {
    // Stored before the base's setup, so that realCurrencyProduct already gives this name if it is
    // asked for on the way.
    productName_ = productName;
    setup(std::move(offer));
    auto bonus = SpecialOfferSale::find(bonusProductName);
    // Without a bonus or a main product the popup stays a plain offer.
    if (!bonus || !productController->product()) return;
    if (bonusProductController) bonusProductController->updateProduct(bonus);
    makeRewardView(bonus, bonusResourceFactory);
    // This is a copy of the list: three goods here and two in the bonus make five for
    // replaceGoods.
    auto goods = productController->product()->applicableModifications();
    std::ranges::copy(bonus->applicableModifications(), std::back_inserter(goods));
    productController->replaceGoods(goods);
}

void BonusPackSpecialOfferPopup::setupCoinsText(const Ref<Label>& text, const std::string& productName,
                                                const std::string& prefix) {
    auto product = SpecialOfferSale::find(productName);
    // An unknown product gives an empty list, and the label keeps its text. A gold change of 500
    // with the prefix "+" gives "+500"; without a delta only the prefix is left.
    for (auto& part : product ? product->applicableModifications() : UDModifications())
        if (part->modelType == &Type::of<ResourceModel>() &&
            part->model_name_id == Resources::goldResourceName)
            text->text = prefix + (part->change.delta ? Text::toText(*part->change.delta) : "");
}

}
