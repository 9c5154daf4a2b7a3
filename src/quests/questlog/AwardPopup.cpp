/*
 * Extends the reward popup in two ways: it switches on the label that matches the product's name,
 * and it turns a value that the base class can't resolve into a product made on the spot, which
 * adds gold.
 */
#include "quests/questlog/AwardPopup.h"

#include "core/log/DebugConsole.h"
#include "data/entities/Resources.h"
#include "data/resources/ResourceUserData.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(AwardPopup) {
    d.base<RewardPopupView>();
    d.field("rewardsLabels", &AwardPopup::rewardsLabels);
}

void AwardPopup::objectiveInit(const PopupArguments& arguments) {
    RewardPopupView::objectiveInit(arguments);
    auto* name = arguments.empty() ? nullptr : arguments[0].peek<std::string>();
    // Without arguments, or with a first one that isn't text, name is null and the labels are all
    // switched off.
    for (auto& label : rewardsLabels)
        if (label) label->setActive(name && label->name == *name);
}

std::shared_ptr<ProductModel> AwardPopup::productOf(const Value& value) const {
    // A real product goes first; the sum of gold is the way out when there is none.
    auto product = RewardPopupView::productOf(value);
    return product ? product : tryCreateLegacyProduct(value);
}

static int goldOf(const Value& value) {
    constexpr int otherwise = 500;
    if (value.is<int>()) return value.as<int>();
    auto* text = value.peek<std::string>();
    // The number 250 and the text "250" both give 250. Text that can't be parsed, no value or
    // another type is logged as an error and gives 500, so the player still gets a reward.
    if (auto gold = text ? Text::parse<int>(*text) : std::nullopt) return *gold;
    std::string why = text ? ": " + *text : value.isNothing() ? ", null " : ", unknown type";
    DebugConsole::log("Failed to parse gold reward" + why, LogType::Error);
    return otherwise;
}

std::shared_ptr<ProductModel> AwardPopup::tryCreateLegacyProduct(const Value& value) {
    int gold = goldOf(value);
    // The sum is part of the name: 250 gold makes "reward_legacy.250".
    auto product = std::make_shared<ProductModel>(-1, "reward_legacy." + Text::toText(gold));
    product->title = product->name();
    product->description = "Legacy quest reward product";
    product->setModifications({UDModification::createUDModification<ResourceModel>(
        Resources::goldResourceName, ResourceUserData::valueFieldName, {.delta = gold})});
    return product;
}

}
