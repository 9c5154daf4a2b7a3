#include "presentation/boosts/FMBoostShop.h"

#include "core/registry/ComponentProvider.h"
#include "engine/motion/Tween.h"
#include "presentation/popups/PlayerWallet.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(FMBoostShop) { d.base<Scriptlet>(); }

void FMBoostShop::init(const Ref<BoostSwitcher>& boosts) {
    boosts_ = boosts;
    boosts->failureBoostUsingEventHandler.add({this, &FMBoostShop::offer});
}

void FMBoostShop::giveFirst() {
    for (auto& [button, boost] : boosts_->buttonMap)
        if (boosts_->isOpen(*boost) &&
            PlayerWallet::giveOnce(boost->skillModelName, 1, boost->skillModelName + "_given"))
            return;
}

void FMBoostShop::offer(const Ref<Boost>& boost) {
    auto popups = D::i<IPopupManager>();
    if (!popups || popups->isPopupOpenedOrOpening()) return;
    offered_ = boost;
    popups->openPopup("BuyTool/" + boost->skillModelName,
                      {.closed = {this, [this](const Ref<Popup>&) {
                                      Tween::call(node(), 0, {this, &FMBoostShop::onClosed});
                                  }}});
}

void FMBoostShop::onClosed() {
    auto boost = std::exchange(offered_, nullptr);
    if (boost && PlayerWallet::of(boost->skillModelName)->value() > 0) boosts_->activateBoost(boost);
}

}
