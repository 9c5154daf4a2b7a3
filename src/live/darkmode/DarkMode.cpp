/*
 * Turns what the controller decides into things on the screen, and hands touches back to it.
 * onStart() gives this view to DarkModeController, which then opens a constellation, sets its
 * texts and stars, and switches buttons on. A press on one of the browsing buttons goes through
 * leave(), which switches them off until the controller has finished the change. One cursor node
 * is shared by all constellations, so it has to be taken back before the one that holds it is
 * destroyed.
 */
#include "live/darkmode/DarkMode.h"

#include "core/registry/ComponentProvider.h"
#include "live/darkmode/DarkModeController.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(DarkMode) {
    d.base<Scriptlet>();
    d.field("constellationsParent", &DarkMode::constellationsParent);
    d.field("controls", &DarkMode::controls);
    d.field("nextConstellationButton", &DarkMode::nextConstellationButton);
    d.field("prevConstellationButton", &DarkMode::prevConstellationButton);
    d.field("lastConstellationButtons", &DarkMode::lastConstellationButtons);
    d.field("firstConstellationButtons", &DarkMode::firstConstellationButtons);
    d.field("constellationName", &DarkMode::constellationName);
    d.field("constellationDescription", &DarkMode::constellationDescription);
    d.field("progressBar", &DarkMode::progressBar);
    d.field("cursorBlueprint", &DarkMode::cursorBlueprint);
    d.field("icon", &DarkMode::icon);
    d.field("hardLvlButtonImage", &DarkMode::hardLvlButtonImage);
    d.field("nextButtonNotify", &DarkMode::nextButtonNotify);
    d.field("smallBlob", &DarkMode::smallBlob);
    d.field("bigBlob", &DarkMode::bigBlob);
    d.field("firstStartTutorial", &DarkMode::firstStartTutorial);
    d.field("newConstellationTutorial", &DarkMode::newConstellationTutorial);
    d.field("starParticles", &DarkMode::starParticles);
    d.field("particlesOnDelay", &DarkMode::particlesOnDelay);
    d.call("OnNextConstellationButton", &DarkMode::onNextConstellationButton);
    d.call("OnPrevConstellationButton", &DarkMode::onPrevConstellationButton);
    d.call("OpenFirstConstellationClick", &DarkMode::openFirstConstellationClick);
    d.call("OpenLastConstellationClick", &DarkMode::openLastConstellationClick);
    d.call("OnBackButton", &DarkMode::onBackButton);
    d.call("OpenInfoPopup", &DarkMode::openInfoPopup);
    d.call("ShowInfoBlobBig", &DarkMode::showInfoBlobBig);
}

// All starts hidden. It has to happen before onStart(), where the controller gets the view and
// begins to show things.
void DarkMode::onCreate() {
    showPlayButton(false);
    activateButtons(false, false, false, false);
    clearCursor();
    // Touches follow the lock: while a token from lockControls() is held, busy_ is true and the
    // group takes none.
    busy_.changed.add({this, [this](bool isBusy) { controls->takesTouches = !isBusy; }});
}

void DarkMode::onStart() {
    if (auto sky = D::i<DarkModeController>()) sky->setView(this);
    // With a delay of zero or less the particles stay as the scene has them.
    if (particlesOnDelay > 0 && !starParticles.empty()) startSteplet(showParticles());
}

void DarkMode::onEnable() {
    if (auto backButton = D::i<IBackButtonReceiversRegistrator>()) backButton->registerReceiver(this);
}
void DarkMode::onDisable() {
    if (auto backButton = D::i<IBackButtonReceiversRegistrator>()) backButton->unregisterReceiver(this);
}

Steplet DarkMode::showParticles() {
    for (auto& particles : starParticles) particles->setActive(false);
    co_yield Seconds{particlesOnDelay};
    for (auto& particles : starParticles) particles->setActive(true);
}

void DarkMode::openConstellation(const Ref<SceneNode>& blueprint, const std::vector<int>& levelsOfStars) {
    // The cursor may hang on a star of the old constellation. Moved back to constellationsParent
    // first, it outlives the node destroyed below.
    clearCursor();
    if (constellation_) destroy(constellation_->node());
    constellation_ = instantiate(blueprint, constellationsParent)->get<ConstellationComponent>();
    // maxLvl has to be set before setup() runs, since that fills lit stars up to it. The shorter
    // list decides: with levels {2, 3, 3} and four stars, the fourth keeps the maxLvl of its
    // blueprint.
    for (size_t i = 0; i < std::min(levelsOfStars.size(), constellation_->starsQueue.size()); ++i)
        constellation_->starsQueue[i]->maxLvl = levelsOfStars[i];
}

void DarkMode::setTexts(const std::string& nameKey, const std::string& descriptionKey) {
    for (auto& [text, key] :
         {std::pair(constellationName, nameKey), std::pair(constellationDescription, descriptionKey)}) {
        text->key = key;
        text->node()->setActive(false);
        text->node()->setActive(true); // in its new words
    }
}

void DarkMode::setupConstellation(int currentLvl, int currentStar, const std::string& nameKey,
                                  const std::string& descriptionKey) {
    setTexts(nameKey, descriptionKey);
    // The blueprint may have failed to load. Name and description are shown even so, and the stars
    // are left out.
    if (!constellation_) return;
    // The node itself is handed on, not a copy, so clearCursor() can later find it wherever it is.
    constellation_->setup(currentLvl, currentStar, cursorBlueprint);
    cursorBlueprint->setActive(true);
}

void DarkMode::setupCompletedConstellation(const std::string& nameKey, const std::string& descriptionKey) {
    setTexts(nameKey, descriptionKey);
    showPlayButton(false);
    if (constellation_) constellation_->setupCompletedConstellation();
}

Steplet DarkMode::constellationCompleteAnimation() {
    // Yielding the inner steplet makes the caller wait for lines and drawing. With no
    // constellation this ends at once.
    if (constellation_) co_yield constellation_->constellationCompleteAnimation();
}

void DarkMode::clearCursor() {
    cursorBlueprint->setActive(false);
    cursorBlueprint->setParent(constellationsParent);
}

void DarkMode::showIconCursor() {
    icon->showCursor();
    keepWayBackOpen();
}

void DarkMode::keepWayBackOpen() { D::i<IBackButtonReceiversRegistrator>()->registerReceiver(this); }

void DarkMode::markHardLevel(bool isHard) {
    if (hardLvlButtonImage) hardLvlButtonImage->setActive(isHard);
}

void DarkMode::activateButtons(bool next, bool previous, bool first, bool last) {
    auto activate = [](const Ref<Button>& button, bool isActive) {
        // The assignment sets interactable and passes the same value on, so a button is never seen
        // without being usable, nor the reverse. Missing ones are passed over.
        if (button) button->node()->setActive(button->interactable = isActive);
    };
    activate(nextConstellationButton, next);
    activate(prevConstellationButton, previous);
    for (auto& button : firstConstellationButtons) activate(button, first);
    for (auto& button : lastConstellationButtons) activate(button, last);
}

void DarkMode::showNextButtonNotify(bool isShown) {
    if (nextButtonNotify) nextButtonNotify->setActive(isShown);
}
void DarkMode::showInfoBlobSmall(bool isShown) {
    if (smallBlob) smallBlob->setActive(isShown);
}
void DarkMode::showInfoBlobBig() {
    if (bigBlob) bigBlob->setActive(true);
}
void DarkMode::openInfoPopup() { D::i<IPopupManager>()->openPopup(infoPopup); }

// The common way out for the four browsing buttons. Without a controller nothing is switched off,
// as nobody would switch it on again. Otherwise the buttons go dark before the call, so that a
// second press can't start another change, and updateViewComponentVisibility() in the controller
// brings back those that apply.
void DarkMode::leave(void (DarkModeController::*way)()) {
    auto sky = D::i<DarkModeController>();
    if (!sky) return;
    clearCursor();
    activateButtons(false, false, false, false);
    (sky.get()->*way)();
}

void DarkMode::onNextConstellationButton() { leave(&DarkModeController::onNextConstellationButton); }
void DarkMode::onPrevConstellationButton() { leave(&DarkModeController::onPrevConstellationButton); }
void DarkMode::openFirstConstellationClick() { leave(&DarkModeController::openFirstConstellation); }
void DarkMode::openLastConstellationClick() { leave(&DarkModeController::openLastConstellation); }

void DarkMode::onBackButton() {
    if (auto sky = D::i<DarkModeController>()) sky->onBackButton();
}

// The system's back key ends in the same onBackButton() as the button on the screen.
bool DarkMode::backButtonReceive() {
    D::i<IBackButtonReceiversRegistrator>()->registerReceiver(this); // for the next press
    onBackButton();
    return true;
}

}
