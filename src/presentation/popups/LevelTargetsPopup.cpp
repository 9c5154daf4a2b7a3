/*
 * setup stores the level and fills in its title, goals, boosts and way home; the budget follows
 * through a callback of the goal views. At the start the boosts are placed and hooked to the
 * popup's show event. The play button asks for a life, hands on the chosen boosts, loads the level
 * unless the popup came from the win popup, raises onPlayAction and closes.
 */
#include "presentation/popups/LevelTargetsPopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Shadow.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/IGameSceneLoader.h"
#include "models/ingame/LobbyData.h"
#include "presentation/hud/LevelNameLabel.h"
#include "presentation/popups/GoesWithLevel.h"
#include "presentation/popups/INextLevelOffer.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(LevelTargetsPopup) {
    d.base<VexelUIPopup>();
    d.field("lvlTitleLabel", &LevelTargetsPopup::lvlTitleLabel);
    d.field("levelName", &LevelTargetsPopup::levelName);
    d.field("play", &LevelTargetsPopup::play);
    d.field("island", &LevelTargetsPopup::island);
    d.field("badge", &LevelTargetsPopup::badge);
    d.field("budget", &LevelTargetsPopup::budget);
    d.field("clock", &LevelTargetsPopup::clock);
    d.field("levelTargets", &LevelTargetsPopup::levelTargets);
    d.field("PreingameBoosts", &LevelTargetsPopup::preingameBoosts);
    d.field("film", &LevelTargetsPopup::film);
    d.field("ifLessEnergyPopup", &LevelTargetsPopup::ifLessEnergyPopup).tag("names", "popups");
    d.call("OnPlayButton", &LevelTargetsPopup::onPlayButton);
}

void LevelTargetsPopup::setup(std::shared_ptr<LvlModel> level, bool fromWinPopup) {
    lvlModel_ = std::move(level);
    GoesWithLevel::bind(*this, lvlModel_);
    fromWinPopup_ = fromWinPopup;
    showNumber(LevelNameLabel::nameOf(*lvlModel_));
    levelName->text = Localization::get(lvlModel_->title());
    levelTargets->showTargets(lvlModel_, {this, &LevelTargetsPopup::showBudget});
    preingameBoosts->setup(lvlModel_);
    island->setActive(fromWinPopup);
    if (fromWinPopup) showWayHome();
}

// The level's board is there.
void LevelTargetsPopup::showBudget() {
    film->revalidate();
    LobbyData summary;
    summary.update(*lvlModel_->inGame());
    if (summary.resources.empty()) return;
    // Only the first resource is shown. As a time, 95 becomes 1:35 and 65 becomes 1:05, with a
    // zero put before a single digit; anything else is worded as moves.
    auto& [type, amount] = summary.resources[0];
    bool isTime = type == "times";
    std::string seconds = std::to_string(amount % 60);
    budget->text = isTime ? std::to_string(amount / 60) + (seconds.size() < 2 ? ":0" : ":") + seconds
                          : Text::format(Localization::get("so_many_moves", amount), amount);
    budget->size = isTime ? 38 : 28;
    clock->setActive(isTime);
}

// While a task can be paid that is the main thing to do.
void LevelTargetsPopup::showWayHome() {
    float x = island->localPosition().x;
    // Play mirrors the way home: with the island at -110 it goes to 110.
    play->setLocalPosition({-x, play->localPosition().y, 0});
    auto offer = D::i<INextLevelOffer>();
    int tasks = offer ? offer->callingTasks() : 0;
    badge->setActive(tasks > 0);
    if (!tasks) return;
    badge->inChildren<Label>()->text = std::to_string(tasks);
    // Picture and shadow colour change places, so that the way home gets the look of the play
    // button. Doing it twice would undo it, so setup may run only once for a popup.
    std::swap(play->get<Image>()->sprite, island->get<Image>()->sprite);
    std::swap(play->inChildren<Shadow>()->colour, island->inChildren<Shadow>()->colour);
}

void LevelTargetsPopup::placeBoosts() {
    constexpr float room = 132; // for the film
    auto shelf = preingameBoosts->node();
    // With the film the boosts move 66 to the left, half of its room; without it they return to
    // the middle.
    shelf->setLocalPosition({film->node()->isActive() ? -room / 2 : 0, shelf->localPosition().y, 0});
}

void LevelTargetsPopup::onStart() {
    // Comes before the base's start, so that a popup which closes for want of a level hooks up
    // nothing.
    if (preingameBoosts->closeWithoutLevel(*this)) return;
    VexelUIPopup::onStart();
    // The film can come or go while the popup is open, and each time the boosts have to be placed
    // anew.
    film->availabilityChanged.add({this, &LevelTargetsPopup::placeBoosts});
    film->watched.add({this, &LevelTargetsPopup::placeBoosts});
    placeBoosts();
    showPopupEventHandler.add({preingameBoosts.get(), &PreingameBoostShelf::tryGive});
}

// Has to come after setup, which writes the level's own number.
void LevelTargetsPopup::setupLvlNumber(int number) { showNumber(Text::toText(number)); }

void LevelTargetsPopup::showNumber(const std::string& number) {
    shownNumber_ = number;
    lvlTitleLabel->text = Text::format(Localization::get("level"), number);
}

void LevelTargetsPopup::onPlayButton() {
    if (!PlayerWallet::hasLife()) return D::i<IPopupManager>()->openPopup(ifLessEnergyPopup);
    // Only the first press gets past here, so the level isn't loaded twice. The flag is set after
    // the check for a life: who is sent to get one can press again, and isCancelLevel stays true
    // until then.
    if (std::exchange(isLevelLoading_, true)) return;
    // Before the level is loaded or onPlayAction raised, so that whoever starts it finds the
    // boosts.
    preingameBoosts->takeAlong();
    if (!fromWinPopup_) D::i<IGameSceneLoader>()->loadLevel(lvlModel_);
    onPlayAction.raise(this);
    closePopup();
}

Action<Ref<Popup>> LevelTargetsPopup::level(std::shared_ptr<LvlModel> level, bool fromWinPopup) {
    return [=](const Ref<Popup>& popup) {
        // Another popup may have opened under the name that was asked for; it is left as it is.
        if (auto targets = popup.as<LevelTargetsPopup>()) targets->setup(level, fromWinPopup);
    };
}

}
