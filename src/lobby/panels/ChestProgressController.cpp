/*
 * Once the levels are loaded, start() finds the next main and chest level, chooses a mode from
 * them and sets up both buttons and, if needed, the dark mode icon. Only then does
 * checkCondition() let the queue run this item. Each run opens one award popup, and the item stays
 * in the queue while fewer chests are taken than earned. A failed popup makes it removable, so
 * that it isn't tried again and again.
 */
#include "lobby/panels/ChestProgressController.h"

#include "core/log/DebugConsole.h"
#include "core/ports/IDarkMode.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/Player.h"
#include "data/parameters/GameParameters.h"
#include "goods/claims/PlayerWallet.h"
#include "lobby/panels/ChestsAwardPopup.h"
#include "lobby/panels/SeasonChests.h"
#include "models/catalogue/ILevelsProfile.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "models/config/RuxaResources.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(ChestProgressController) {
    d.base<AbstractScenarioItem>();
    d.field("buttonMain", &ChestProgressController::buttonMain);
    d.field("buttonChest", &ChestProgressController::buttonChest);
    d.field("darkModeIcon", &ChestProgressController::darkModeIcon);
}

namespace {

// The level from which on the main levels make room for others.
int lastMainLevel() {
    auto parameters = D::i<GameParameters>();
    auto profile = D::i<ILevelsProfile>();
    // Without a profile the limit is the greatest int, which no player's level can exceed, so
    // chests wait for the end of the main levels unless a parameter says otherwise.
    int available = profile ? profile->levelsAvailable() : std::numeric_limits<int>::max();
    return parameters ? parameters->data().getInt("chest_start_lvl", available) : available;
}

}

Steplet ChestProgressController::start() {
    auto levels = RuxaLevelManager::instance();
    if (!levels) co_return;
    while (!levels->isLoaded()) co_yield nullptr;
    lvlChest_ = SeasonChests::nextLevel();
    lvlMain_ = levels->getLastAvailableLevel();
    // The number is that of the level still to be played, so one less are complete: the fourth
    // gives 3. chooseMode() reads this value and both levels, and must come after them.
    buttonChest->levelsCompleteInEpisode = levels->calcLvlNumberInEpisode(lvlChest_) - 1;
    mode_ = chooseMode();
    if (mode_ == Mode::DarkMode) {
        IDarkMode::instance()->setupIcon(darkModeIcon);
        darkModeIcon->init([] { IDarkMode::instance()->openDarkMode(); }, {}, true);
    }
    if (!lvlMain_) PlayerWallet::add(RuxaResources::openedChestsResourceName, 0); // the server learns of it
    buttonMain->setUp(lvlMain_, !lvlMain_);
    buttonChest->setUp(mode_ == Mode::CHEST ? lvlChest_ : nullptr);
    // BigPlayButton has registered itself as IPlayButton in onCreate(); with no main level left,
    // the chest button is registered for it here.
    if (!lvlMain_ && lvlChest_) SceneComponentProvider::registerComponent<IPlayButton>(buttonChest);
    // Set last, since the queue may run the item from here on. Without a level manager it is never
    // set.
    initialized_ = true;
}

ChestProgressController::Mode ChestProgressController::chooseMode() const {
    bool hasBegun = buttonChest->levelsCompleteInEpisode > 0;
    // The night sky goes first only while no level of the chest episode is complete; an episode
    // once begun isn't interrupted.
    if (!hasBegun && IDarkMode::instance()->isReadyToActivate()) return Mode::DarkMode;
    if (!lvlMain_) return Mode::CHEST;
    // The limit itself is not enough: with 50, a player at 50 still gets the main levels alone,
    // and chests can join at 51.
    bool isFarEnough = Player::level() > lastMainLevel();
    return lvlChest_ && isFarEnough && hasBegun ? Mode::CHEST : Mode::MAIN;
}

bool ChestProgressController::isRemovable() const {
    return hasFailed_ || SeasonChests::taken() >= SeasonChests::earned();
}

void ChestProgressController::execute() {
    // Nothing due means no popup, but the item must still finish or the queue would wait for it.
    if (SeasonChests::taken() >= SeasonChests::earned()) return finishExecute();
    D::i<IPopupManager>()->openPopup(ChestsAwardPopup::blueprintName,
                                     {.closed = {this, &ChestProgressController::finishExecute},
                                      .aborted = {this, &ChestProgressController::onAwardFailed}});
}

void ChestProgressController::onAwardFailed(std::string popup) {
    DebugConsole::log("the award of a chest waits for the next lobby: there is no " + popup,
                      LogType::Warning);
    hasFailed_ = true;
    finishExecute();
}

}
