/*
 * Hands out the due gifts one popup at a time. run starts at the head of the list, giveNext skips
 * what isn't due, and the closing of each popup calls giveNext again until the list ends and the
 * callback runs.
 */
#include "presentation/scenarios/FreeBoostersScenario.h"

#include "goods/claims/PlayerWallet.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "models/config/FMResourcesController.h"
#include "presentation/popups/FreeBoosterPopup.h"

namespace game {

DESCRIBE(FreeBoostersScenario) {
    d.base<LevelScenario>();
    d.field("_freeBoosterPopupName", &FreeBoostersScenario::freeBoosterPopupName);
}

void FreeBoostersScenario::run(Action<> finished) {
    finished_ = std::move(finished);
    next_ = 0;
    giveNext();
}

// The key joins both texts, such as "boostHammer_won"; initPopup gets the same one, and the two
// must stay equal.
bool FreeBoostersScenario::isDue(const FreeBoosterRotation& gift) const {
    int level = RuxaLevelManager::getOpeningNumber(*inGameCycleController->currentLvl());
    return level >= FMResourcesController::getUnlockingLvlNumber(gift.resource) &&
           !PlayerWallet::wasGiven(gift.resource + gift.lvlOfAppearance);
}

void FreeBoostersScenario::giveNext() {
    if (!inGameCycleController) return; // the scene has gone, and its popups with it
    while (next_ < freeBoosters.size() && !isDue(freeBoosters[next_])) ++next_;
    // The member is emptied before the call, so the callback runs once and may itself start a new
    // run.
    if (next_ == freeBoosters.size()) return std::exchange(finished_, {})();
    // The index moves on before open, which can report the popup as closed at once; otherwise the
    // same gift would come up again.
    auto& gift = freeBoosters[next_++];
    open(freeBoosterPopupName,
         {this,
          [gift](const Ref<Popup>& popup) {
              popup.as<FreeBoosterPopup>()->initPopup(gift.resource, gift.amount,
                                                      gift.resource + gift.lvlOfAppearance);
          }},
         {this, &FreeBoostersScenario::giveNext});
}

}
