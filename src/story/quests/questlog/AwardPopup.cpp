#include "story/quests/questlog/AwardPopup.h"

#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Resources.h"
#include "data/resources/ResourceModel.h"
#include "engine/base/Text.h"
#include "engine/libs/Script.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "lobby/world/objects/IsoSaveManager.h"
#include "presentation/popups/PlayerWallet.h"
#include "story/quests/Events.h"

namespace game {

DESCRIBE(AwardPopup::ResourceView) {
    d.field("resource", &ResourceView::resource);
    d.field("icon", &ResourceView::icon);
}
DESCRIBE(AwardPopup) {
    d.base<VexelUIPopup>();
    d.field("factoryMap", &AwardPopup::factoryMap);
    d.field("item", &AwardPopup::item);
    d.call("OnGetButtonClick", &AwardPopup::onCloseButton);
}
DESCRIBE(RewardPopup) { d.base<AwardPopup>(); }

void AwardPopup::objectiveInit(const PopupArguments& arguments) {
    if (arguments.empty()) return;
    auto* name = arguments[0].peek<std::string>();
    auto manager = D::i<AbstractGEManager>();
    rewardProduct_ = name && manager ? manager->getModelManager()->getModel<ProductModel>(*name) : nullptr;
    if (!rewardProduct_) rewardProduct_ = tryCreateLegacyProduct(arguments[0]);
    for (auto& change : rewardProduct_->applicableModifications()) showItem(*change);
}

std::shared_ptr<ProductModel> AwardPopup::tryCreateLegacyProduct(const Value& value) {
    constexpr int otherwise = 500;
    auto sum = value.is<int>() ? std::optional(value.as<int>()) : Text::parse<int>(Script::toText(value));
    if (!sum) DebugConsole::log("Failed to parse gold reward: " + Script::toText(value), LogType::Error);
    int gold = sum.value_or(otherwise);
    auto product = std::make_shared<ProductModel>(-1, "reward_legacy." + Text::toText(gold));
    product->setModifications({UDModification::createUDModification<ResourceModel>(
        Resources::goldResourceName, ResourceUserData::valueFieldName, {.delta = gold})});
    return product;
}

void AwardPopup::showItem(const UDModification& change) const {
    auto view = std::ranges::find(factoryMap, change.model_name_id, &ResourceView::resource);
    auto shown = instantiate(item, item->parent());
    shown->setActive(true);
    if (view != factoryMap.end()) shown->at("Icon")->get<Image>()->sprite = view->icon;
    shown->at("Amount")->get<Label>()->text = Text::toText(change.change.delta.value_or(0));
}

void AwardPopup::onHide(PopupState previous, bool isSilent) {
    if (rewardProduct_) applyReward();
    VexelUIPopup::onHide(previous, isSilent);
}

void AwardPopup::applyReward() const {
    auto saves = S::di<IsoSaveManager>();
    if (!saves)
        PlayerWallet::apply(rewardProduct_->applicableModifications());
    else if (!saves->requestPurchase(rewardProduct_, 0))
        return DebugConsole::log("Failed to RequestPurchase of reward: " + rewardProduct_->name() +
                                     " | save manager balance: " + Text::toText(saves->currentBalance()),
                                 LogType::Error);
    notify(AwardTaken{.awardProductName = rewardProduct_->name()});
}

}
