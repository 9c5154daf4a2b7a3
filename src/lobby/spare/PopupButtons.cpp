/*
 * Decides for several buttons whether a click opens a popup, and which. Some check a condition and
 * leave the rest to PopupButton::click, ShopButton changes only how the popup is opened, and the
 * two based on ButtonControl choose what to open themselves.
 */
#include "lobby/spare/PopupButtons.h"

#include "core/ports/IDialogueController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/device/Prefs.h"
#include "goods/claims/PlayerWallet.h"
#include "goods/products/CurrencyPopupController.h"
#include "level/board/AbstractInGameCycleController.h"

namespace game {

DESCRIBE(InGamePopupButton) { d.base<PopupButton>(); }
DESCRIBE(ConversationBlockedPopupButton) { d.base<PopupButton>(); }
DESCRIBE(ShopButton) { d.base<PopupButton>(); }
DESCRIBE(CoinsPopupButton) { d.base<ButtonControl>(); }
DESCRIBE(FirstSessionBonusPopupButton) { d.base<PopupButton>(); }
DESCRIBE(RumPopupButton) {
    d.base<ButtonControl>();
    d.field("isResourceEmpty", &RumPopupButton::isResourceEmpty);
    d.field("isResourseNotEmpty", &RumPopupButton::isResourseNotEmpty);
}

void InGamePopupButton::click() {
    auto session = S::di<AbstractInGameCycleController>();
    // Without a session the click does nothing, whereas in ConversationBlockedPopupButton a
    // missing controller lets the popup open.
    if (session && session->currentInGameState() == InGameState::resumed) PopupButton::click();
}

void ConversationBlockedPopupButton::click() {
    auto talks = D::i<IDialogueController>();
    if (!talks || !talks->isConversationActive()) PopupButton::click();
}

void ShopButton::openPopup(const std::string& popupResource, Action<Ref<Popup>> onOpen,
                           Action<Ref<Popup>> onClose) {
    D::i<IPopupManager>()->tryOpenShopPopup(popupResource,
                                            {.opened = std::move(onOpen), .closed = std::move(onClose)});
}

void CoinsPopupButton::click() {
    if (auto shop = D::i<CurrencyPopupController>())
        shop->openCoinsPopup({.context = CurrencyPopupController::byPlayer});
}

void FirstSessionBonusPopupButton::click() {
    PopupButton::click();
    // Written at each click, after the base class has handled it, whether or not a popup opened.
    Prefs::setInt("FirstSessionChestOpened", 0);
}

void RumPopupButton::click() {
    auto stars = PlayerWallet::of("star");
    // A missing wallet counts as an empty one: a balance of 3 takes isResourseNotEmpty, 0 or no
    // wallet isResourceEmpty. An empty popup name opens nothing.
    auto& popup = stars && stars->balance() > 0 ? isResourseNotEmpty : isResourceEmpty;
    if (!popup.empty()) D::i<IPopupManager>()->openPopup(popup);
}

}
