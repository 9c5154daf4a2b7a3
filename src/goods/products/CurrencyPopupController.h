// Opens the shop for who is short of gold, or wants more. Which popup that is, it knows alone.
//
//   D::i<CurrencyPopupController>()->openGoldsPopup({.context = "IsoSaveManager"});
//
// The contexts are for statistics, but "UserAction" also says that the player came to look around: that shop stays open
// after a purchase. All others close onto the place where gold was missing.
#pragma once

#include "core/ports/IStartService.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/scene/Scriptlet.h"
#include "goods/products/IShopPopup.h"
#include "ui/popups/IPopupManager.h"

namespace game {

class CurrencyPopupController : public Scriptlet, public IStartService {
public:
    static constexpr const char* byPlayer = "UserAction";

    // An empty name keeps the present one. The universal shop, if there is one, takes the place of all others.
    void init(const std::string& goldsPopup, const std::string& goldsBonusPopup,
              const std::string& coinsPopup, const std::string& universalShopPopup);
    void init(const std::string& universalShopPopup) { init({}, {}, {}, universalShopPopup); }

    void openGoldsPopup(PopupRequest request = {});
    void openCoinsPopup(PopupRequest request = {});
    std::string activeGoldsPopupName() const;
    std::string activeCoinsPopupName() const;
    // The first days have a shop with a sale. Before the player's profile is known there is none.
    std::optional<DateTime> bonusFinishTime() const;

    void make() override;
    static void describe(Describe<CurrencyPopupController>&);

private:
    PopupRequest introduce(PopupRequest request, ShopContext start) const;

    std::string noViralCoinsPopup_ = "BuyCoins/bv_BuyCoinsPopupShort";
    std::string goldsPopup_ = "BuyGolds/bv_BuyGoldsPopup";
    std::string goldsBonusPopup_ = "BuyGolds/bv_BuyGoldsPopupSale";
    std::string universalShopPopup_;
};

}
