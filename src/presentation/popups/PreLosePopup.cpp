/*
 * Judges how near the player came to winning, and by that picks the title, the panel's height and
 * one of two offers. The offer's controller handles the purchase and closes this popup by itself.
 * Both ways of giving up, replay and the close button, go through giveUp(), which may ask the
 * player first and runs the rest only after a yes. The flags for replay and warning are there to
 * be read once the popup is closed.
 */
#include "presentation/popups/PreLosePopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "goods/claims/PlayerWallet.h"
#include "level/blocks/special/TNTBlock.h"
#include "level/board/InGameGrid.h"
#include "models/config/HardLvlController.h"
#include "presentation/popups/GoesWithLevel.h"
#include "presentation/popups/StakeWarning.h"
#include "ui/popups/IPopupManager.h"

namespace game {

namespace {

// Why the level is over, or how near the player came.
const char* titleFor(const AbstractInGameCycleController& session, const InGameResource& ended, bool isFar) {
    // The order counts: a keg that blew up explains the end whatever the progress, and what ran
    // out is named only when neither far nor near fits.
    if (PreLosePopup::hasKegBlownUp(session)) return "keg_blew_up";
    if (isFar) return "level_failed";
    if (WinConditionViews::isNear(session.currentWinConditions())) return "level_nearly_won";
    return ended.isSeconds() ? "out_of_time" : "out_of_moves";
}

}

DESCRIBE(PreLosePopup) {
    d.base<VexelUIPopup>();
    d.field("panel", &PreLosePopup::panel);
    d.field("title", &PreLosePopup::title);
    d.field("goals", &PreLosePopup::goals);
    d.field("hardLvlShema", &PreLosePopup::hardLvlShema);
    d.field("near", &PreLosePopup::near);
    d.field("far", &PreLosePopup::far);
    d.field("farHeight", &PreLosePopup::farHeight);
    d.field("GetLifesResource", &PreLosePopup::getLifesResource).tag("names", "popups");
    d.call("onReplayButton", &PreLosePopup::onReplayButton);
}

bool PreLosePopup::hasKegBlownUp(const AbstractInGameCycleController& session) {
    return std::ranges::any_of(session.grid()->currentSector().allCellPositionList(), [](auto& position) {
        // The cast gives nothing for other blocks, so only kegs are looked at. A step of 1 is
        // still whole, 0 has gone off.
        auto keg = position->block().template as<TNTBlock>();
        return keg && keg->step() < 1;
    });
}

void PreLosePopup::setup(const AbstractInGameCycleController& session, int counter) {
    level_ = session.currentLvl();
    GoesWithLevel::bind(*this, level_);
    hardLvlShema->setActive(HardLvlController::isHardOrSuperHardLevel(*level_));
    goals->showGoals(session.currentWinConditions(), false);
    auto ended = session.currentEndedInGameResources();
    // Leaves before an offer is chosen, so offer_ stays null here and giveUp() has to check for
    // it.
    if (ended.empty()) return closePopup(); // somebody was faster
    // Far needs both: goals that aren't near and a progress below two thirds. At 0.6 the player is
    // far; at 0.7 he gets the near offer, though the title may still be "out_of_moves".
    bool isFar =
        !WinConditionViews::isNear(session.currentWinConditions()) && session.progress() < 1 - mostMissing;
    title->text = Localization::get(titleFor(session, *ended[0], isFar));
    offer_ = isFar ? far : near;
    for (auto& offer : {near, far}) offer->node()->setActive(offer == offer_);
    if (isFar) panel->setSizeDelta({panel->sizeDelta().x, farHeight});
    // The popup hands itself over so that the controller can close it after a purchase.
    offer_->initialize(ended[0], counter, this);
}

void PreLosePopup::onReplayButton() {
    // Lives are checked before anything is given up. Without one, this popup stays open beneath,
    // and the player can still take the offer.
    if (!PlayerWallet::hasLife()) return D::i<IPopupManager>()->openPopup(getLifesResource);
    giveUp({this, [this] {
                isReplayRequest_ = true;
                closePopup();
            }});
}

void PreLosePopup::onCloseButton() {
    giveUp({this, [this] { VexelUIPopup::onCloseButton(); }});
}

void PreLosePopup::giveUp(const Action<>& then) {
    if (offer_ && offer_->isOverchargingInGameResource()) return; // the player has just paid, and goes on
    // The answer may come after this method has returned, so `then` is captured by copy. Once a
    // warning was shown, hasWarned_ stays true, even if a later call shows none.
    hasWarned_ |= StakeWarning::ask(*level_, {this, [then](bool isSure) {
                                                  if (isSure) then();
                                              }});
}

}
