/*
 * Holds the next main level and decides from it what the label says and where a tap leads. Without
 * a level, or when set up for chests, the main way counts as over, and label and tap both turn to
 * the night sky and the event levels. A tap on a level may pass through an offer first and then
 * comes to openLevel(). The flag clicked_ spans that whole way, so that further taps don't start
 * it twice.
 */
#include "lobby/panels/BigPlayButton.h"

#include "core/i18n/Localization.h"
#include "core/ports/IDarkMode.h"
#include "core/ports/IDialogueController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/Player.h"
#include "engine/base/Text.h"
#include "level/session/IGameSceneLoader.h"
#include "lobby/ports/IEventLevels.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "models/config/HardLvlController.h"
#include "presentation/scenarios/AmuletOffer.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(BigPlayButton) {
    d.base<Scriptlet>();
    d.field("levelTargetsPopup", &BigPlayButton::levelTargetsPopup).tag("names", "popups");
    d.field("levelLabel", &BigPlayButton::levelLabel);
    d.field("noLevelLabel", &BigPlayButton::noLevelLabel);
    d.field("HardLvlButtonImage", &BigPlayButton::hardLvlButtonImage);
    d.call("Click", &BigPlayButton::click);
}

void BigPlayButton::onCreate() {
    SceneComponentProvider::registerComponent<BigPlayButton>(this);
    SceneComponentProvider::registerComponent<IPlayButton>(this);
}

void BigPlayButton::onStart() {
    updateLevel();
    listen(Localization::onLocalize, {this, &BigPlayButton::showLevel});
    if (auto player = Player::data())
        listen(player->modificationsFromServerSynced, {this, &BigPlayButton::onProgressSynced});
}

void BigPlayButton::updateLevel() {
    auto levels = RuxaLevelManager::instance();
    // Without a level manager the level is null, which is treated like having none left.
    setUp(levels ? levels->getLastAvailableLevel() : nullptr, false);
}

void BigPlayButton::setUp(std::shared_ptr<LvlModel> level, bool isChest) {
    lvlModel_ = std::move(level);
    isChest_ = isChest;
    showLevel();
}

// Another device may have won levels, and new ones may be there.
void BigPlayButton::onProgressSynced() { updateLevel(); }

void BigPlayButton::showLevel() {
    showNextStep();
    hardLvlButtonImage->setActive(false);
    // The image is hidden first and comes back only when the board of this level is there and says
    // so; a level set up before leaves no trace.
    if (!isMainWayOver()) startSteplet(showHardLevel(lvlModel_));
}

void BigPlayButton::showNextStep() {
    std::string text = nextStep();
    // An empty step means neither a level nor the night sky. Event levels then give the label its
    // text; without them noLevelLabel takes its place.
    if (text.empty() && IEventLevels::instance()->canBePlayed()) text = Localization::get("play");
    levelLabel->text = text;
    levelLabel->node()->setActive(!text.empty());
    noLevelLabel->node()->setActive(text.empty());
}

// Events begin and end meanwhile.
void BigPlayButton::onFrame() {
    if (isMainWayOver()) showNextStep();
}

std::string BigPlayButton::nextStep() const {
    if (!isMainWayOver()) return Text::format(Localization::get("play_level"), lvlModel_->name());
    return IDarkMode::instance()->isReadyToActivate() ? Localization::get("night_sky") : "";
}

// Only its board tells, which may still be on its way.
Steplet BigPlayButton::showHardLevel(std::shared_ptr<LvlModel> level) {
    while (!level->inGame()) co_yield nullptr;
    // The button may have been given another level during the wait, and then this late answer is
    // dropped.
    if (level == lvlModel_) hardLvlButtonImage->setActive(HardLvlController::isHardOrSuperHardLevel(*level));
}

void BigPlayButton::click() {
    if (!D::i<IPopupManager>()->isPopupOpenedOrOpening()) hardClick();
}

void BigPlayButton::hardClick() {
    auto popups = D::i<IPopupManager>();
    if (clicked_) {
        // While a tap is still being served, another one does something only if the popup is open
        // but not active: it is then opened again.
        if (popups->isPopupOpened(popupName()) && !popups->isPopupActive(popupName())) openLevel();
        return;
    }
    auto talks = D::i<IDialogueController>();
    if (talks && talks->isConversationActive()) return;
    // Over the main way, nextStep() has text only for the night sky, so that goes before the
    // events. If neither is there, the code below opens noLevelsPopup.
    if (isMainWayOver() && !nextStep().empty()) return IDarkMode::instance()->openDarkMode();
    if (isMainWayOver() && IEventLevels::instance()->canBePlayed())
        return IEventLevels::instance()->goThere();
    clicked_ = true;
    if (!offerAmulet()) openLevel();
}

bool BigPlayButton::offerAmulet() {
    // isMainWayOver() is asked first because the level may be null. A level number of 24 ends
    // here, while 25 goes on to ask for an offer.
    if (isMainWayOver() || lvlModel_->calcLvlNumber() < lastLevelWithoutOffers) return false;
    std::string offer = AmuletOffer::takePopupFor(*lvlModel_);
    if (offer.empty()) return false;
    // Closed or aborted, the offer leads on to the level, and clicked_ stays set in between.
    D::i<IPopupManager>()->openPopup(
        offer, {.closed = {this, &BigPlayButton::openLevel}, .aborted = {this, &BigPlayButton::openLevel}});
    return true;
}

// The very first level starts at once: nothing is there to choose yet.
void BigPlayButton::openLevel() {
    if (popupName() == levelTargetsPopup && !lvlModel_->preInGamePopup()) {
        // No popup opens on this way, so onPopupGone() won't come to reset the flag.
        clicked_ = false;
        D::i<IGameSceneLoader>()->loadLevel(lvlModel_);
        return;
    }
    // Stays empty for noLevelsPopup, which has no level to be given.
    Action<Ref<Popup>> opened;
    if (popupName() == levelTargetsPopup) opened = LevelTargetsPopup::level(lvlModel_);
    D::i<IPopupManager>()->openPopup(popupName(), {.opened = opened,
                                                   .closed = {this, &BigPlayButton::onPopupGone},
                                                   .aborted = {this, &BigPlayButton::onPopupGone}});
}

}
