/*
 * Chooses the popup that sells gold or coins and opens it with the caller's context. make
 * registers the controller as a component and sets a universal shop, which then wins over the
 * other names. Both open methods pass their request through introduce, which prepares the shop
 * before the caller's own callback runs.
 */
#include "goods/products/CurrencyPopupController.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/ComponentProvider.h"
#include "data/profile/UserProfileController.h"
#include "goods/Events.h"

namespace game {

DESCRIBE(CurrencyPopupController) { d.base<Scriptlet>().implements<IStartService>(); }

void CurrencyPopupController::make() {
    ComponentProvider::registerComponent<CurrencyPopupController>(this);
    init("Shop2/ShopPopup");
}

void CurrencyPopupController::init(const std::string& goldsPopup, const std::string& goldsBonusPopup,
                                   const std::string& coinsPopup, const std::string& universalShopPopup) {
    auto take = [](std::string& name, const std::string& given) {
        // Since empty names are skipped, init can replace the universal shop but not remove it.
        if (!given.empty()) name = given;
    };
    take(goldsPopup_, goldsPopup);
    take(goldsBonusPopup_, goldsBonusPopup);
    take(noViralCoinsPopup_, coinsPopup);
    take(universalShopPopup_, universalShopPopup);
}

std::optional<DateTime> CurrencyPopupController::bonusFinishTime() const {
    constexpr int bonusDayCount = 3;
    auto profile = UserProfileController::instance();
    if (!profile || !profile->isInitialized()) return {};
    // Installed on Monday at 10:00, the sale ends on Thursday at 10:00.
    return profile->userProfile()->appInstallDate() + std::chrono::days(bonusDayCount);
}

std::string CurrencyPopupController::activeCoinsPopupName() const {
    return universalShopPopup_.empty() ? noViralCoinsPopup_ : universalShopPopup_;
}

std::string CurrencyPopupController::activeGoldsPopupName() const {
    if (!universalShopPopup_.empty()) return universalShopPopup_;
    auto finish = bonusFinishTime();
    // An unknown finish time gives the normal popup, and so does the very moment of the finish, as
    // the comparison is strict.
    return finish && DateTimeProvider::utcNow() < *finish ? goldsBonusPopup_ : goldsPopup_;
}

PopupRequest CurrencyPopupController::introduce(PopupRequest request, ShopContext start) const {
    // The caller's callback is copied into the new one before it is overwritten. It runs last, so
    // it sees a shop that already knows its context and starting section; a popup with neither
    // interface just gets the callback.
    request.opened = {this, [=, opened = request.opened, context = request.context](const Ref<Popup>& popup) {
                          if (auto shop = popup.as<ITrackableShopPopup>()) shop->initShopTracking(context);
                          if (auto shop = popup.as<IUniversalShopPopup>())
                              shop->setStartingShopContext(start);
                          opened(popup);
                      }};
    return request;
}

void CurrencyPopupController::openCoinsPopup(PopupRequest request) {
    D::i<IPopupManager>()->openPopup(activeCoinsPopupName(),
                                     introduce(std::move(request), ShopContext::Coins));
}

void CurrencyPopupController::openGoldsPopup(PopupRequest request) {
    // Told before the attempt, so every try is counted; a refusal adds a second event with its
    // reason.
    notify(GoldShopTried());
    auto availability = D::i<IPopupManager>()->tryOpenShopPopup(
        activeGoldsPopupName(), introduce(std::move(request), ShopContext::Golds));
    if (!availability) notify(GoldShopNotOpened{availability.reason});
}

}
