/*
 * Chooses at most one boost popup for a level that the player keeps losing. takePopupFor checks
 * level number, losses, stock and price, then remembers the offer in the prefs. Asking therefore
 * has a lasting effect, and a caller should do so only when ready to open the popup.
 */
#include "presentation/scenarios/AmuletOffer.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "goods/claims/PlayerWallet.h"
#include "goods/products/InAppCurrencyProductController.h"
#include "level/session/LobbyToInGamePasser.h"
#include "models/catalogue/ILevelsProfile.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "models/config/RuxaResources.h"
#include "models/ingame/InGameModel.h"

namespace game {

namespace {

constexpr struct {
    const char *resource, *popup, *product;
} amulets[] = {{RuxaResources::amuletMovesResourceName, "TakeAlong/takeMovesPopup", "amulet_moves_3"},
               {RuxaResources::hornResourceName, "TakeAlong/takeHornPopup", "horn_3"},
               {RuxaResources::amuletBombResourceName, "TakeAlong/takeDynamitePopup", "amulet_bomb_3"}};

// The result is an index into amulets, so the order of that table matters: difficulty 4 gives 0, 5
// and 6 give 1, 7 gives 2. A level without an in-game model counts as 0.
size_t categoryOf(const LvlModel& level) {
    int difficulty = level.inGame() ? level.inGame()->difficultLevel() : 0;
    return difficulty > 6 ? 2 : difficulty > 4 ? 1 : 0;
}

// A boost that is infinite for now counts as owned even at a balance of zero.
bool isOwned(const std::string& resource) {
    auto boost = PlayerWallet::of(resource);
    return boost && (boost->balance() > 0 || boost->isInfinited());
}

}

std::vector<std::string> AmuletOffer::owned() {
    std::vector<std::string> boosts;
    for (auto& amulet : amulets)
        if (isOwned(amulet.resource)) boosts.push_back(amulet.resource);
    return boosts;
}

std::string AmuletOffer::takePopupFor(const LvlModel& level) {
    int number = RuxaLevelManager::getOpeningNumber(level);
    auto profile = D::i<ILevelsProfile>();
    if (number < firstLevel || !profile || profile->recentLosses(lossesInARow) < lossesInARow) return {};
    // One boost of any of the three kinds is enough to hold the offer back.
    if (!owned().empty()) return {};

    auto& offer = amulets[categoryOf(level)];
    if (!InAppCurrencyProductController::canBuy(offer.product)) return {};
    auto prefs = D::i<IPersistentPrefs>();
    // The key joins kind and level number, so the same kind can come again on another level.
    std::string pref = "amuletOffer" + std::string(offer.resource) + std::to_string(number);
    if (!prefs || prefs->getInt(pref, 0)) return {};
    // The returns above leave the pref untouched, so a try refused there doesn't use up the offer.
    prefs->setInt(pref, 1);
    bool wasUsed = std::ranges::count(LobbyToInGamePasser::instance()->lastStartBoostUsage, offer.resource);
    return wasUsed ? "" : offer.popup;
}

}
