/*
 * setup decides whether the level was nearly won, fills the title, message, goals and boosts
 * accordingly, and prepares the offer to skip the level. Replaying and skipping set a flag and
 * close the popup; the one who opened it reads isReplayRequest or isSkipLvl afterwards and acts on
 * it. Both flags stay false when it is closed in another way.
 */
#include "presentation/popups/LosePopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "goods/claims/PlayerWallet.h"
#include "level/board/AbstractInGameCycleController.h"
#include "models/catalogue/ILevelsProfile.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "presentation/hud/LevelNameLabel.h"
#include "presentation/popups/GoesWithLevel.h"
#include "presentation/popups/PreLosePopup.h"
#include "presentation/rewards/StarsRewardProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(LosePopup) {
    d.base<VexelUIPopup>();
    d.field("lvlTitleLabel", &LosePopup::lvlTitleLabel);
    d.field("message", &LosePopup::message);
    d.field("targets", &LosePopup::targets);
    d.field("missing", &LosePopup::missing);
    d.field("PreingameBoosts", &LosePopup::preingameBoosts);
    d.field("productController", &LosePopup::productController);
    d.field("GetLifesResource", &LosePopup::getLifesResource).tag("names", "popups");
    d.call("onReplayButton", &LosePopup::onReplayButton);
    d.call("onSkipBought", &LosePopup::onSkipBought);
}

void LosePopup::setup(const AbstractInGameCycleController& session) {
    GoesWithLevel::bind(*this, session.currentLvl());
    // The label on the scene goes before the level's own name, so that the popup repeats the
    // number the player has seen.
    auto shownName = Scenes::find<LevelNameLabel>();
    bool isNear = WinConditionViews::isNear(session.currentWinConditions());
    lvlTitleLabel->text =
        isNear ? Localization::get("still_missing")
               : Text::format(Localization::get("level"),
                              shownName ? shownName->text() : LevelNameLabel::nameOf(*session.currentLvl()));
    // A blown keg is named even if the goals were near; the title then still says that something
    // is missing.
    message->text = Localization::get(PreLosePopup::hasKegBlownUp(session) ? "keg_blew_up"
                                      : isNear                             ? "level_nearly_won"
                                                                           : "level_failed");
    (isNear ? missing : targets)->showGoals(session.currentWinConditions(), !isNear);
    preingameBoosts->setup(session.currentLvl());
    offerSkip(session.currentLvl());
}

static constexpr const char* skipProduct = "skip_level";

// The level has to be incomplete and one that StarsRewardProvider pays for, the losses have to
// reach the limit and the product has to be buyable. Four losses are too few, five are enough;
// without a profile the level is never offered for skipping.
bool LosePopup::canSkip(const LvlModel& level) {
    bool isNew = level.lvlUD() && !level.lvlUD()->isComplete() && StarsRewardProvider::isPaidBy(level);
    auto profile = D::i<ILevelsProfile>();
    std::string episode = level.episode() ? level.episode()->name() : "";
    bool isHopeless = profile && profile->lostAttempts(level.title(), episode) >= lossesUntilSkip;
    return isNew && isHopeless && InAppCurrencyProductController::canBuy(skipProduct);
}

void LosePopup::offerSkip(const std::shared_ptr<LvlModel>& level) {
    productController->updateProduct(skipProduct);
    productController->node()->setActive(canSkip(*level));
    // The product's own goods are replaced by what leaving this level behind has to bring: its
    // completion and one star.
    auto goods = RuxaLevelManager::createCompletionModifications(level);
    std::ranges::copy(PlayerWallet::of(PlayerWallet::starResource)->createModificationByValue(1),
                      std::back_inserter(goods));
    productController->replaceGoods(std::move(goods));
    productController->claim.mark = "skipped." + level->name(); // whichever device does it, there is one star
}

void LosePopup::onSkipBought() {
    // The completion is among the goods that were bought, so all that is left is to tell the
    // opener.
    isSkipLvl_ = true;
    closePopup();
}

void LosePopup::onStart() {
    // Nothing is hooked up for a popup that closes here for want of a level.
    if (preingameBoosts->closeWithoutLevel(*this)) return;
    VexelUIPopup::onStart();
    showPopupEventHandler.add({preingameBoosts.get(), &PreingameBoostShelf::tryOffer});
}

void LosePopup::onReplayButton() {
    if (!PlayerWallet::hasLife()) return D::i<IPopupManager>()->openPopup(getLifesResource);
    // Set only after the check for a life, so a player sent to get one leaves no request behind
    // and can press again.
    isReplayRequest_ = true;
    // The boosts are handed on before closing, as the opener may start the next attempt as soon as
    // the popup is gone.
    preingameBoosts->takeAlong();
    closePopup();
}

}
