/*
 * Leads the player from the lobby icon into the night sky, turns won levels into lit stars there,
 * and starts the next level. onInGameWin() only counts a win; when the sky opens again, setView()
 * starts openSky(), which queues playStarAnimations() to show those wins one by one. Two
 * constellations of the model matter throughout: currentConstellation() is being lit,
 * lastConstellation() is being looked at, and they differ while the player browses. Steplets that
 * change the view hold its lock, and end by setting the buttons anew. lvlModel_ is the level
 * behind the play button, null when there is none to play.
 */
#include "live/darkmode/DarkModeController.h"

#include "app/GameSceneLoader.h"
#include "app/bundles/CommonAssetBundleManager.h"
#include "app/scenes/LoadingScreen.h"
#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/ports/ILobbyCycleController.h"
#include "core/ports/IPersistentPrefs.h"
#include "data/entities/AbstractGEManager.h"
#include "data/parameters/GameParameters.h"
#include "engine/scene/Time.h"
#include "level/session/LobbyToInGamePasser.h"
#include "live/darkmode/DarkMode.h"
#include "live/darkmode/DarkModeStartTutorial.h"
#include "live/darkmode/Events.h"
#include "live/darkmode/NightLevels.h"
#include "lobby/scenarios/LobbyIdleScenario.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "models/config/HardLvlController.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "quests/model/QuestSceneManager.h"
#include "ui/bundles/AssetReference.h"
#include "ui/popups/IPopupManager.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(DarkModeController) {
    using C = DarkModeController;
    d.base<BaseInGameStateSubscriber>();
    d.field("constellationsRefs", &C::constellationsRefs);
    d.field("sceneLoaderFactory", &C::sceneLoaderFactory);
    d.field("lobbyTutorialRef", &C::lobbyTutorialRef);
    d.field("requiredBundleNames", &C::requiredBundleNames).tag("names", "bundles");
}

void DarkModeController::onCreate() {
    // Registered under both types, so that the view finds the class itself and others can ask for
    // the interface.
    ComponentProvider::registerComponent<DarkModeController>(this);
    ComponentProvider::registerComponent<IDarkMode>(this);
    model_ = std::make_unique<DarkModeModel>(constellationsRefs);
}

void DarkModeController::onStart() {
    BaseInGameStateSubscriber::onStart();
    startSteplet(init());
}

Steplet DarkModeController::init() {
    // The parameters are looked up again after each frame, since they may not exist yet at the
    // start. The settings are judged only when they are loaded.
    for (auto parameters = D::i<GameParameters>(); !parameters || !parameters->isLoaded(); co_yield nullptr)
        parameters = D::i<GameParameters>();
    // With wrong settings neither the levels nor the scene loader are registered.
    if (!model_->isSettingsCorrect()) co_return;
    while (!D::i<AbstractGEManager>() || !D::i<AbstractGEManager>()->getLevelManager()) co_yield nullptr;
    D::i<AbstractGEManager>()->getLevelManager()->registerAdditionalLevelsProvider(
        std::make_shared<NightLevels>(*model_));
    if (auto scenes = SceneLoaderManager::instance()) scenes->registerSceneLoaderProvider(this);
    // The bundles stay loaded from here on, as the icon, the lesson and the sky draw on them.
    for (auto& name : requiredBundleNames)
        CommonAssetBundleManager::instance()->forbidUnloadingOfBundle(name);
}

bool DarkModeController::isReadyToActivate() const { return model_->isReadyToActivate(); }

bool DarkModeController::isActive() const {
    return QuestSceneManager::lastQuestScene() == QuestScene::DarkMode && isReadyToActivate();
}

// The island: its icon, and the way there and back.

void DarkModeController::setupIcon(const Ref<BaseLobbyIcon>& icon) {
    lobbyIcon_ = icon;
    auto bundles = D::i<ILoadedBundles>();
    // Listening comes before the requests, so a bundle that arrives at once isn't missed.
    listen(bundles->bundleLoaded, {this, &DarkModeController::onBundleLoaded});
    for (auto& name : requiredBundleNames)
        if (!bundles->getLoadedBundle(name)) bundles->loadBundle(name);
    // If all of them were loaded already, no event would come. This call covers that case.
    onBundleLoaded({});
}

// Which bundle has come doesn't matter: each time the whole list is checked. When none is missing,
// the listener is removed, so that later bundles don't set up the icon again.
void DarkModeController::onBundleLoaded(const Ref<Bundle>&) {
    auto bundles = D::i<ILoadedBundles>();
    auto isMissing = [&](auto& name) { return !bundles->getLoadedBundle(name); };
    if (std::ranges::any_of(requiredBundleNames, isMissing)) return;
    bundles->bundleLoaded.remove({this, &DarkModeController::onBundleLoaded});
    onReallyActivated();
}

void DarkModeController::onReallyActivated() {
    if (!lobbyIcon_) return;
    if (!isReadyToActivate()) return lobbyIcon_->hide();
    lobbyIcon_->show();
    tryShowLobbyTutorial();
}

// Once.
void DarkModeController::tryShowLobbyTutorial() {
    auto queue = S::di<LobbyIdleScenario>();
    if (GameSceneLoader::hasNoLessons || lobbyTutorialRef.fullPath.empty() ||
        isTutorialShowed(lobbyTutorialRef.shortName) || !queue)
        return;
    Action<Action<>> show{this, [this](const Action<>& done) { showLobbyTutorial(done); }};
    // Who has found the way meanwhile needs no lesson.
    auto isDue = [this] { return !isTutorialShowed(lobbyTutorialRef.shortName); };
    // The condition goes along as a function, so that the flag can be read later than now.
    // openDarkMode() may have set it in the meantime.
    queue->addIdle(std::make_shared<AsyncScenarioItem>(isDue, show, true, false), true);
}

void DarkModeController::showLobbyTutorial(const Action<>& done) {
    auto blueprint = D::i<ILoadedBundles>()->loadAssetFromBundle<SceneNode>(lobbyTutorialRef);
    auto screen = D::i<IPopupParentProvider>();
    auto lesson = blueprint && screen && lobbyIcon_
                      ? instantiate(blueprint, screen->popupParent())->get<DarkModeStartTutorial>()
                      : nullptr;
    // done has to be called on this path too, or the queue would wait for a lesson that never
    // starts.
    if (!lesson) return done();
    lesson->pointAt(lobbyIcon_->node());
    lesson->showTutorial({this, [this, done](const Ref<AbstractLobbyTutorial>& over) {
                              // A lesson that was broken off isn't marked, so it can be shown
                              // another time.
                              if (over->isTutorialCompleted())
                                  setTutorialShowedValue(lobbyTutorialRef.shortName, true);
                              destroy(over->node());
                              done();
                          }});
}

void DarkModeController::openDarkMode() {
    if (!model_->isStarted()) model_->setStarted(true);
    setTutorialShowedValue(lobbyTutorialRef.shortName, true); // who is there knows the way
    D::i<IQuestSceneManager>()->loadScene(QuestScene::DarkMode);
    notify(DarkModeActivated{.isActivate = true});
}

void DarkModeController::onBackButton() {
    auto scenes = SceneLoaderManager::instance();
    // A scene change under way is left to finish. The press is dropped, not kept for later.
    if (scenes && scenes->isLoading()) return;
    D::i<IQuestSceneManager>()->loadScene(QuestScene::mainLobby);
    notify(DarkModeActivated{.isActivate = false});
}

// Answers for two kinds of scene: one with the tag of the sky, and the board when the level about
// to be played is the one chosen here. For others it returns null. The target level may be null,
// as when no level was picked.
Ref<SceneLoaderFactory> DarkModeController::getSceneLoaderFactory(const std::string& scene) {
    auto* description = ScenesContainer::instance()->getSceneDescription(scene);
    if (!description) return {};
    auto level = LobbyToInGamePasser::instance()->targetlvl;
    bool isNightLevel = description->type == SceneType::InGame && level && hasStarted(*level);
    return isNightLevel || description->tag == sceneTag ? sceneLoaderFactory : nullptr;
}

// The key is the name of this node followed by that of the lesson, so renaming either forgets what
// was shown. A missing entry reads as -1, the same as "not shown".
bool DarkModeController::isTutorialShowed(const std::string& name) const {
    auto prefs = D::i<IPersistentPrefs>();
    return prefs && prefs->getInt(node()->name + name, -1) != -1;
}
void DarkModeController::setTutorialShowedValue(const std::string& name, bool value) {
    if (isTutorialShowed(name) != value)
        D::i<IPersistentPrefs>()->setInt(node()->name + name, value ? 1 : -1);
}

// The sky opens.

void DarkModeController::setView(const Ref<DarkMode>& view) {
    view_ = view;
    // A level from an earlier visit must not stay playable. setupLvlModel() chooses a new one.
    lvlModel_ = nullptr;
    view_->startSteplet(openSky());
}

// Shows the sky while the loading screen still covers it, then leaves the rest to the idle queue:
// the replay of won levels, and the closing popup if the model says that all is finished. Without
// correct settings or a current constellation there is nothing to show, and the closing popup
// leads back.
Steplet DarkModeController::openSky() {
    auto scenes = SceneLoaderManager::instance();
    bool hasStars = model_->isSettingsCorrect() && model_->currentConstellation();
    if (hasStars) {
        model_->prepare();
        // The visit begins at the constellation being lit, whichever was looked at before.
        model_->setLastConstellation(*model_->currentConstellation());
        co_yield LoadingScreen::holdDuring(updateView());
    }
    while (scenes && scenes->isLoading()) co_yield nullptr;
    if (!hasStars) co_return showClosePopup({});
    auto queue = S::di<LobbyIdleScenario>();
    if (!queue) co_return;
    Action<Action<>> close{this, &DarkModeController::showClosePopup};
    queue->addIdle(std::make_shared<AsyncScenarioItem>([this] { return model_->isReadyToFinish(); }, close,
                                                       true, false));
    Action<Action<>> replay{
        this, [this](Action<> done) { view_->startSteplet(playStarAnimations(std::move(done))); }};
    queue->addIdle(std::make_shared<AsyncScenarioItem>([] { return true; }, replay, true, false), true);
}

// The id in the settings is trimmed before it is compared. There has to be a match, because the
// result is dereferenced without a check.
const ConstellationRef& DarkModeController::refOf(const Constellation& constellation) const {
    return *std::ranges::find_if(constellationsRefs,
                                 [&](auto& ref) { return Text::trim(ref.id) == constellation.id; });
}

// One that can't be had is passed over: its stars are counted unseen.
Steplet DarkModeController::updateView() {
    constexpr double longest = 5; // seconds
    auto& shown = *model_->lastConstellation();
    AssetReference link(refOf(shown).pathToConstellation);
    link.loadAssetAsync();
    // Unscaled time keeps the limit at five real seconds even if the game's clock is slowed or
    // stopped.
    for (double end = Time::unscaled() + longest; link.isAsyncLoadingInProgress() && Time::unscaled() < end;)
        co_yield nullptr;
    auto blueprint = link.isAsyncLoadingInProgress() ? Ref<SceneNode>() : link.asset<SceneNode>();
    if (blueprint && blueprint->get<ConstellationComponent>())
        view_->openConstellation(blueprint, shown.stars);
    else
        DebugConsole::log(eventName, "There is no constellation " + link.pathToAsset().toString(),
                          LogType::Error);
    view_->showNextButtonNotify(false);
    // show() adds rewards to the bar, so those of the constellation seen before have to go first.
    view_->progressBar->clearRewards();
    show(shown);
}

void DarkModeController::show(const Constellation& shown) {
    auto& ref = refOf(shown);
    int total = int(shown.levelNumbers.size());
    bool isWhole = model_->isCompleted(shown);
    view_->showInfoBlobSmall(isWhole);
    if (isWhole) {
        view_->setupCompletedConstellation(ref.nameLocalizationKey, ref.description);
        // A complete one has a full bar and returns here, before rewards are added: they have been
        // won.
        return view_->progressBar->setupProgress(total, total);
    }
    view_->setupConstellation(model_->currentLvl(), model_->currentStar(), ref.nameLocalizationKey,
                              ref.description);
    view_->progressBar->setupProgress(model_->levelsDone(), total);
    addRewards(shown);
}

void DarkModeController::addRewards(const Constellation& shown) {
    view_->progressBar->setupFinalReward(int(shown.levelNumbers.size()),
                                         DarkModeModel::productOf(shown.finalReward));
    for (auto& reward : shown.middleRewards)
        if (reward.starNumber > model_->currentStar())
            view_->progressBar->addMiddleReward(DarkModeModel::levelsOf(shown, reward.starNumber),
                                                DarkModeModel::productOf(reward.productName));
}

// What was won becomes light.

Steplet DarkModeController::playStarAnimations(Action<> done) {
    {
        // The inner block ends the lock before a popup or lesson appears, as those need touches.
        Lock hands = view_->lockControls();
        while (model_->completedLevelQuantity() > 0 && model_->nextLight()) {
            auto& current = *model_->currentConstellation();
            // Several wins may reach beyond one constellation. When the last star of one is lit
            // and wins remain, the view moves on to the next before its first level is shown.
            if (model_->lastConstellation() != &current) {
                model_->setLastConstellation(current);
                co_yield updateView();
            }
            co_yield addCompletedLevel(true);
            // Leaves the loop even if wins remain. The closing popup follows below.
            if (model_->canBeStopped()) break;
        }
        co_yield setupLvlModel();
        updateViewComponentVisibility();
    }
    if (model_->canBeStopped())
        showClosePopup({});
    else
        tryShowDarkModeTutorial();
    // Called once on both ways, which is why the popup above gets an empty action.
    done();
}

// What is seen comes first. With the last bit of it the level counts, and its reward is paid.
Steplet DarkModeController::addCompletedLevel(bool isWon) {
    // A copy, because light() below moves the model on. For the same reason the constellation and
    // the count are taken now. There must be a next light; both callers check it.
    auto light = *model_->nextLight();
    auto& current = *model_->currentConstellation();
    int total = int(current.levelNumbers.size()), done = model_->levelsDone() + 1;
    view_->clearCursor();
    // With 4 of 9 levels done the bar runs from 4 to 5, and the reward is later looked up at 5.
    view_->progressBar->animateSetupProgress(done - 1, done, total);
    auto sky = view_->constellation();
    // If the constellation is missing or has too few stars, the animation is left out, but the
    // level still counts.
    if (sky && light.star < sky->starQuantity()) {
        // Star index 2 plays "night_star_3" when this level completes it, and the common glimmer
        // when it doesn't.
        AudioManager::instance()->soundController().play(
            light.isStarLit ? "night_star_" + Text::toText(light.star + 1) : "night_glimmer");
        co_yield sky->starsQueue[size_t(light.star)]->animateSetupLvlCount(light.level);
    }
    if (light.isAllLit) co_yield view_->constellationCompleteAnimation();
    bool isPaid = model_->light(light, isWon);
    auto reward = view_->progressBar->rewardAt(done);
    if (isPaid && reward) {
        // The last reward appears where the constellation keeps room for it. The others get no
        // place.
        auto place = light.isAllLit && sky ? sky->rewardPlace : Ref<SceneNode>();
        co_yield reward->showRewardObject(place);
    }
    if (light.isAllLit) {
        view_->showPlayButton(false);
        view_->showNextButtonNotify(!model_->isReadyToFinish());
        if (!model_->isReadyToFinish()) tryShowNewConstellationTutorial();
    } else {
        auto& ref = refOf(current);
        // clearCursor() above took the cursor away. This puts it on the star that is next now.
        view_->setupConstellation(model_->currentLvl(), model_->currentStar(), ref.nameLocalizationKey,
                                  ref.description);
    }
    updateViewComponentVisibility();
    pushConstellationAnalytics();
}

void DarkModeController::pushConstellationAnalytics() const {
    notify(DarkModeStats{.constellationQuantity = model_->completedConstellationQuantity(),
                         .lvlQuantity = model_->levelsDone() + 1});
}

void DarkModeController::updateViewComponentVisibility() {
    auto& shown = *model_->lastConstellation();
    bool isWhole = model_->isCompleted(shown), isFirst = !shown.previous;
    // On an unfinished first constellation all four kinds are off. Once it is complete, "next"
    // comes on if there is a next one, and "last" too. Further on, "previous" and "first" are on
    // even if the one shown is unfinished.
    view_->activateButtons(isWhole && DarkModeModel::nextOf(shown), !isFirst, !isFirst, isWhole);
}

// The play button comes with the level that it plays.
Steplet DarkModeController::setupLvlModel() {
    constexpr double longest = 5; // seconds
    bool isPlayed = model_->lastConstellation() == model_->currentConstellation();
    // Null while another constellation than the current one is looked at, or when nothing is left
    // to light. The play button then stays hidden.
    lvlModel_ = isPlayed && model_->nextLight() ? model_->nextLevel() : nullptr;
    globalStarNumber_ = model_->levelsDone() + 1;
    view_->showPlayButton(false);
    if (!lvlModel_) co_return;
    // Set before the call, since the callback may clear it at once. If the board takes longer than
    // five seconds, the button appears anyway.
    isBoardLoading_ = true;
    RuxaLevelManager::instance()->loadInGame(lvlModel_, {this, [this](auto&) { isBoardLoading_ = false; }});
    for (double end = Time::unscaled() + longest; isBoardLoading_ && Time::unscaled() < end;)
        co_yield nullptr;
    view_->markHardLevel(HardLvlController::isHardOrSuperHardLevel(*lvlModel_));
    view_->showPlayButton(true);
}

// Looking at other constellations.

Steplet DarkModeController::browse(const Constellation* next) {
    Lock hands = view_->lockControls();
    if (next) {
        model_->setLastConstellation(*next);
        co_yield updateView();
        co_yield setupLvlModel();
    }
    updateViewComponentVisibility();
}

void DarkModeController::openFirstConstellation() {
    view_->startSteplet(browse(model_->firstConstellation()));
}
void DarkModeController::openLastConstellation() {
    view_->startSteplet(browse(model_->currentConstellation()));
}
void DarkModeController::onPrevConstellationButton() {
    // On the first constellation this passes null, and browse() stays where it is.
    view_->startSteplet(browse(model_->lastConstellation()->previous));
}
void DarkModeController::onNextConstellationButton() {
    auto* next = DarkModeModel::nextOf(*model_->lastConstellation());
    // Nobody looks beyond the constellation being lit. If that is number 2, the way from 1 to 2 is
    // open, but from 2 to 3 it is closed until 3 becomes the current one.
    bool isKnown = next && next->number <= model_->currentConstellation()->number;
    view_->startSteplet(browse(isKnown ? next : nullptr));
}

// Its levels.

void DarkModeController::onPlayLvlButton() {
    auto popups = D::i<IPopupManager>();
    if (!lvlModel_ || popups->isPopupOpenedOrOpening()) return;
    // Level and number are copied into the function, so the popup shows what was chosen at the
    // press even if the members change before it opens.
    auto setUp = [level = lvlModel_, number = globalStarNumber_](const Ref<Popup>& popup) {
        auto targets = popup.as<LevelTargetsPopup>();
        if (!targets) return;
        targets->setup(level);
        targets->setupLvlNumber(number);
    };
    popups->openPopup(LevelTargetsPopup::blueprintName, {.opened = setUp});
}

// Levels are compared by name, so another object for the same level counts too. Outside the sky
// the answer is no, even if lvlModel_ is still set.
bool DarkModeController::hasStarted(const LvlModel& level) const {
    return lvlModel_ && lvlModel_->name() == level.name() && isActive();
}

bool DarkModeController::isTargetLevel() const { return hasStarted(*inGameCycleController->currentLvl()); }

void DarkModeController::onInGameLoaded() {
    if (auto label = Scenes::find<LevelNameLabel>()) label->setLvlFactory(*this);
}

void DarkModeController::onInGameWin() {
    // The win is only put aside. playStarAnimations() turns it into light on the next visit.
    model_->setCompletedLevelQuantity(model_->completedLevelQuantity() + 1);
}

// All is lit, or nothing holds the player there.

void DarkModeController::showClosePopup(const Action<>& done) {
    model_->setShowClosePopup(true);
    // Closing and aborting lead the same way out, so the player can't be left in a finished sky.
    // The function keeps its own copy of done, as it runs long after this method has returned.
    // setStarted(false) lets openDarkMode() start the sky afresh next time.
    auto leave = [this, done] {
        done();
        model_->setShowClosePopup(false);
        model_->setStarted(false);
        onBackButton();
    };
    D::i<IPopupManager>()->openPopup(DarkMode::closePopup,
                                     {.closed = {this, leave}, .aborted = {this, leave}});
}

// Lessons of the sky.

bool DarkModeController::tryShow(const Ref<ClickableSceneNodeTutorial>& lesson, Action<> over) {
    if (GameSceneLoader::hasNoLessons || !lesson || isTutorialShowed(lesson->node()->name)) return false;
    lesson->e = Ref<IGetTutorialInfo>(this);
    lesson->node()->setActive(true);
    lesson->showTutorial({this, [over = std::move(over)](const Ref<AbstractLobbyTutorial>& shown) {
                              shown->node()->setActive(false);
                              over();
                          }});
    return true;
}

void DarkModeController::tryShowDarkModeTutorial() {
    if (model_->isShowPlayButtonArrow()) return view_->showIconCursor();
    // No level means no play button, and nothing for the hand to point at.
    if (!lvlModel_) return;
    tryShow(view_->firstStartTutorial, {this, [this] {
                                            iconCursorWasShowed();
                                            view_->showIconCursor();
                                        }});
}

void DarkModeController::tryShowNewConstellationTutorial() {
    if (tryShow(view_->newConstellationTutorial)) view_->keepWayBackOpen();
}

// For tools.

void DarkModeController::debugAddLevels(int amount) {
    if (view_) view_->startSteplet(debugAddLevelsSteplet(amount));
}

// Lights up to `amount` levels without counting them as won. It stops at the end of the
// constellation: asked for 5 with 2 left, it lights 2, so the view never has to change to another
// one here.
Steplet DarkModeController::debugAddLevelsSteplet(int amount) {
    {
        Lock hands = view_->lockControls();
        auto* played = model_->currentConstellation();
        for (int i = 0; i < amount && model_->nextLight() && model_->currentConstellation() == played; ++i)
            co_yield addCompletedLevel(false);
    }
    co_yield setupLvlModel();
}

void DarkModeController::skipCurrentConstellation() {
    // Moves on only if the model has really skipped it. Outside the sky there is no view, and the
    // skip alone remains.
    if (model_->skipCurrentConstellation() && view_) onNextConstellationButton();
}

}
