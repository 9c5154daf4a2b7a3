/*
 * Gives a tool away and sells more through a popup chosen by the skill's name. A sale goes in
 * steps: tryPurchaseBoost opens the popup, its closing starts a short pause, and onClosed then
 * looks at the wallet, not at an answer from the popup, to decide whether the boost goes in hand.
 */
#include "presentation/boosts/FMBoostShop.h"

#include "core/i18n/Localization.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/motion/Tween.h"
#include "goods/claims/PlayerWallet.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/session/ILevelTime.h"
#include "presentation/popups/BuyInGameBoostPopup.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(FMBoostShop) { d.base<BoostShop>(); }

void FMBoostShop::giveFirst() {
    // Goes by the order in which the buttons joined, so they have to join first. The first success
    // of giveOnce ends the loop; a tool given earlier is passed over.
    for (auto& [button, boost] : boosts()->buttonMap)
        if (boosts()->isOpen(*boost) &&
            PlayerWallet::giveOnce(boost->skillModelName, 1, boost->skillModelName + "_given"))
            return;
}

void FMBoostShop::tryPurchaseBoost(const Ref<Boost>& boost) {
    auto popups = D::i<IPopupManager>();
    if (!popups || popups->isPopupOpenedOrOpening()) return;
    auto session = S::di<AbstractInGameCycleController>();
    if (session && ILevelTime::isOver(*session->currentLvl()))
        return void(Toast::log(Localization::get("level_over"), Toast::LogLevel::Debug, 4));
    constexpr double pause = 0.5; // a second tap on "Buy" must not use it up
    auto afterwards = [this, boost](const Ref<Popup>&) {
        Tween::call(node(), pause, {this, [this, boost] { onClosed(boost); }});
    };
    auto setup = [boost](const Ref<Popup>& popup) {
        if (auto offer = popup.as<BuyInGameBoostPopup>()) offer->setup(boost->skillModelName);
    };
    popups->openPopup("BuyTool/" + boost->skillModelName,
                      {.opened = {this, setup}, .closed = {this, afterwards}});
}

void FMBoostShop::onClosed(const Ref<Boost>& boost) {
    // With a tool in hand already, another activation could undo the player's own choice.
    bool isInHand = bool(boosts()->currentActivatedBoost()); // the player was quicker
    if (!isInHand && PlayerWallet::of(boost->skillModelName)->balance() > 0) onSuccessBoostPurchasing(boost);
}

}
