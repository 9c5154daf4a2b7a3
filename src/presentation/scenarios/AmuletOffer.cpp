#include "presentation/scenarios/AmuletOffer.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "level/session/LobbyToInGamePasser.h"
#include "models/catalogue/ILevelsProfile.h"
#include "models/catalogue/SeasonModel.h"
#include "models/config/RuxaResources.h"
#include "models/ingame/InGameModel.h"
#include "presentation/scenarios/PlayerWallet.h"

namespace game {

namespace {

constexpr struct {
    const char *resource, *popup;
    int unlockLevel() const { return RuxaResources::GetUnlockingLvlNumber(resource); }
} amulets[] = {{RuxaResources::AmuletMovesResourceName, "LevelTargets/buyAmuletMovesPopup"},
               {RuxaResources::HornResourceName, "LevelTargets/buyHornPopup"},
               {RuxaResources::AmuletBombResourceName, "LevelTargets/buyAmuletBombPopup"}};
constexpr int firstHardLevel = 26; // from here on the difficulty chooses

int categoryOf(const LvlModel& level) {
    int difficulty = level.InGame()->DifficultLevel();
    return difficulty > 6 ? 2 : difficulty > 4 ? 1 : 0;
}

bool isOwned(const std::string& resource) {
    auto boost = PlayerWallet::Of(resource);
    return boost && (boost->Value() > 0 || boost->IsInfinited());
}

}

std::string AmuletOffer::TakePopupFor(const LvlModel& level) {
    int number = level.calcLvlNumber() + 1;
    auto season = level.Episode() ? level.Episode()->Season() : nullptr;
    bool isFirstSeason = season && season->Name() == "season1";
    if (isFirstSeason && number < amulets[0].unlockLevel()) return {};
    auto profile = D::I<ILevelsProfile>();
    if (number >= firstHardLevel && (!profile || profile->RecentLosses(LossesInARow) < LossesInARow))
        return {};
    if (std::ranges::any_of(amulets, [](auto& amulet) { return isOwned(amulet.resource); })) return {};

    auto* offer = &amulets[0];
    if (isFirstSeason && number < firstHardLevel)
        while (offer + 1 != std::end(amulets) && number >= offer[1].unlockLevel()) ++offer;
    else
        offer += categoryOf(level);
    auto prefs = D::I<IPersistentPrefs>();
    std::string pref = "amuletOffer" + std::string(offer->resource) + std::to_string(number);
    if (!prefs || prefs->GetInt(pref, 0)) return {};
    prefs->SetInt(pref, 1);
    bool wasUsed = std::ranges::count(LobbyToInGamePasser::Instance()->StartBoostUsage, offer->resource);
    return wasUsed ? "" : offer->popup;
}

}
