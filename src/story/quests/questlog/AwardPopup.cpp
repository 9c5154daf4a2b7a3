/*
 * Turns its arguments into a gift to show when it opens, and hands that gift over when it hides.
 * objectiveInit settles rewardProduct_ and claim_, on which onHide depends; without a product
 * nothing is given or announced. An argument that is no product is read as a sum of gold, for
 * which a product is made on the spot.
 */
#include "story/quests/questlog/AwardPopup.h"

#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Resources.h"
#include "data/resources/ResourceUserData.h"
#include "engine/base/Text.h"
#include "goods/products/RewardAnimatedPurchase.h"
#include "story/quests/Events.h"
#include "ui/popups/PopupManager.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(AwardPopup) {
    d.base<VexelUIPopup>();
    d.field("factoryMap", &AwardPopup::factoryMap);
    d.field("rewardsLabels", &AwardPopup::rewardsLabels);
    // The button just closes the popup; the giving is left to onHide.
    d.call("OnGetButtonClick", &AwardPopup::onCloseButton);
}

void AwardPopup::objectiveInit(const PopupArguments& arguments) {
    if (arguments.empty()) return;
    openTime_ = PopupManager::instance()->activePopupOpenTime();
    auto* name = arguments[0].peek<std::string>();
    auto manager = D::i<AbstractGEManager>();
    // A text is tried as the name of a product first; if that yields none, the same text is read
    // as gold below.
    rewardProduct_ = name && manager ? manager->getModelManager()->getModel<ProductModel>(*name) : nullptr;
    if (auto* product = arguments[0].peek<std::shared_ptr<ProductModel>>()) rewardProduct_ = *product;
    rewardProduct_ = rewardProduct_ ? rewardProduct_->asGift() : tryCreateLegacyProduct(arguments[0]);
    if (arguments.size() > 1) {
        if (auto* claim = arguments[1].peek<Claim>())
            claim_ = *claim;
        else
            claim_.id = arguments[1].as<std::string>();
    }
    if (factoryMap) factoryMap->buildProductRewardView(rewardProduct_);
    // The name is there only for a text argument, so a product passed directly leaves all labels
    // hidden.
    for (auto& label : rewardsLabels)
        if (label) label->setActive(name && label->name == *name);
    AudioManager::instance()->soundController().play("Reward");
}

// Reads a number, or a text that holds one: 250 and "250" both give 250. Anything else is logged
// and gives 500, so the popup still has something to hand over.
static int goldOf(const Value& value) {
    constexpr int otherwise = 500;
    if (value.is<int>()) return value.as<int>();
    auto* text = value.peek<std::string>();
    if (auto gold = text ? Text::parse<int>(*text) : std::nullopt) return *gold;
    std::string why = text ? ": " + *text : value.isNothing() ? ", null " : ", unknown type";
    DebugConsole::log("Failed to parse gold reward" + why, LogType::Error);
    return otherwise;
}

std::shared_ptr<ProductModel> AwardPopup::tryCreateLegacyProduct(const Value& value) {
    int gold = goldOf(value);
    // The sum becomes part of the name, as in "reward_legacy.250", and AwardTaken later reports it
    // under that name.
    auto product = std::make_shared<ProductModel>(-1, "reward_legacy." + Text::toText(gold));
    product->title = product->name();
    product->description = "Legacy quest reward product";
    product->setModifications({UDModification::createUDModification<ResourceModel>(
        Resources::goldResourceName, ResourceUserData::valueFieldName, {.delta = gold})});
    return product;
}

void AwardPopup::onHide(PopupState previous, bool isSilent) {
    FlyingRewardAnimation::Targets pictures;
    // The pictures are gathered and the reward is played before the base class hides the popup,
    // while its view is still there.
    if (factoryMap) pictures = FlyingRewardAnimation::picturesIn(factoryMap->node());
    // The news goes out only if play says that it went through.
    if (rewardProduct_ && RewardAnimatedPurchase::play(rewardProduct_, pictures, claim_))
        notify(AwardTaken{rewardProduct_->name(), openTime_});
    VexelUIPopup::onHide(previous, isSilent);
}

}
