/*
 * Keeps one event whose levels lie on a map: init() turns the run parameters into asset paths,
 * talks and rewards, and the scene methods lead to the map and back. Two saved numbers, the level
 * shown last and the level told last, are compared with levelsProgress() to find what is still to
 * be animated or said. The active event's name in LobbyToLobbyPasser ties the shared scene to one
 * event, so it is set before that scene loads.
 */
#include "live/events/levelschain/LevelsChainSingleEvent.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/ports/IQuestSceneManager.h"
#include "level/session/LobbyToInGamePasser.h"
#include "live/events/levelschain/LevelsChainSingleEventView.h"
#include "lobby/life/IslandCast.h"
#include "lobby/scenarios/LobbyToLobbyPasser.h"

namespace game {

DESCRIBE(LevelsChainSingleEvent) {
    d.base<SinglePlayerEventWithLevelsPack>();
    d.field("rewardBlueprint", &LevelsChainSingleEvent::rewardBlueprint);
}

void LevelsChainSingleEvent::init() {
    auto parameters = runParameters();
    std::string bundle = parameters.getString("bundle", name()), path = parameters.getString("path");
    auto link = [&](const char* key, const char* usual) {
        // Path and asset are joined as they stand, so a path needs its own slash at the end:
        // "maps/" and "View" give "maps/View".
        std::string asset = parameters.getString(key, usual);
        return PathAndBundleNamePair{asset, path + asset, bundle};
    };
    requiredBundleNames = {bundle};
    for (auto& more : parameters.toJson("bundles").childs()) requiredBundleNames.push_back(more.value());
    levels = link("levels", BundledLevelsPack::path);
    view_ = link("view", "View");
    loader_ = link("loader", "places/loader");
    lobbyIcon = link("icon", "Icon");
    startEventPopupName = parameters.getString("startpopup");
    loseEventPopupName = parameters.getString("timeoutpopup");
    conversations_.clear();
    for (auto& title : parameters.toJson("conversations").childs()) conversations_.push_back(title.value());
    auto rewards = parameters.toJson("rewards").childs();
    // The blueprint's rewards go only when the parameters bring some of their own. An entry
    // without "lvl" takes its place counted from 0, so the third one gets 2.
    if (!rewards.empty()) subRewards.clear();
    for (auto& reward : rewards) {
        int place = int(subRewards.size());
        subRewards.push_back(
            {reward.containsKey("lvl") ? reward["lvl"].asInt() : place, reward["product"].value()});
    }
    // Comes last, so that the base finds bundles, levels and rewards already set.
    SinglePlayerEventWithLevelsPack::init();
}

bool LevelsChainSingleEvent::startNewEvent() {
    // With -1 in both, even the talk for 0 won levels, conversations_[0], is still ahead.
    setLastShownLevel(-1, -1);
    return SinglePlayerEventWithLevelsPack::startNewEvent();
}

std::vector<std::string> LevelsChainSingleEvent::runPrefs() const {
    auto prefs = SinglePlayerEventWithLevelsPack::runPrefs();
    for (auto* suffix : {lastShownKey, lastToldKey}) prefs.push_back(key(suffix));
    return prefs;
}

void LevelsChainSingleEvent::onReallyActivated() {
    SceneLoaderManager::instance()->registerSceneLoaderProvider(this);
    SinglePlayerEventWithLevelsPack::onReallyActivated();
}

bool LevelsChainSingleEvent::deactivate() {
    SceneLoaderManager::instance()->removeSceneLoaderProvider(this);
    return SinglePlayerEventWithLevelsPack::deactivate();
}

void LevelsChainSingleEvent::interruptActivation() {
    DebugConsole::log(name(), "There is no map " + view_.toString(), LogType::Error);
    // A run that is already finished isn't timed out again.
    if (isActive() && !isFinished()) onTimeout();
}

bool LevelsChainSingleEvent::isSingleEventsScene() const {
    auto scenes = D::i<IQuestSceneManager>();
    // The scene alone doesn't tell which event's map is open, so the name has to match too.
    return scenes && scenes->isThisCurrentScene(QuestScene::singleEventsScene) &&
           LobbyToLobbyPasser::activeSingleEventName() == name();
}

void LevelsChainSingleEvent::goToSingleEventsScene() {
    setIntUserDataValue(startPopupKey, 1); // the map tells all of it
    LobbyToLobbyPasser::setActiveSingleEventName(name());
    D::i<IQuestSceneManager>()->loadScene(QuestScene::singleEventsScene);
}

void LevelsChainSingleEvent::leaveSingleEventsScene() {
    LobbyToLobbyPasser::setActiveSingleEventName("");
    D::i<IQuestSceneManager>()->loadScene(QuestScene::mainLobby);
}

// On the way to the map and to its levels.
Ref<SceneLoaderFactory> LevelsChainSingleEvent::getSceneLoaderFactory(const std::string& sceneName) {
    auto scene = ScenesContainer::instance()->getSceneDescription(sceneName);
    auto level = LobbyToInGamePasser::instance()->targetlvl;
    bool isOwnLevel = scene && scene->type == SceneType::InGame && level && isTargetLevel(*level);
    bool isMap = scene == ScenesContainer::instance()->getSceneDescriptionByTag(sceneTag) &&
                 LobbyToLobbyPasser::activeSingleEventName() == name();
    return isOwnLevel || isMap ? node()->get<SceneLoaderFactory>() : nullptr;
}

// Its own scene shows all by itself.
void LevelsChainSingleEvent::onSceneChanged() {
    if (!isSingleEventsScene()) SinglePlayerEventWithLevelsPack::onSceneChanged();
}

// Gifts wait until the player comes to the map.
void LevelsChainSingleEvent::showProgress(Action<> done) {
    if (isSingleEventsScene())
        SinglePlayerEventWithLevelsPack::showProgress(std::move(done));
    else
        done();
}

void LevelsChainSingleEvent::setLastShownLevel(int level, int toldLevel) {
    setIntUserDataValue(lastShownKey, level);
    setIntUserDataValue(lastToldKey, toldLevel);
}

void LevelsChainSingleEvent::markShown() {
    // Asked before the marks are written, since newestTalk() depends on them. When somebody is
    // away the old told mark stays: with 0 told and 3 won, 3 is shown but told remains 0, and the
    // talk is found again next time.
    bool isToldLater = !IslandCast::areAllHereFor(newestTalk());
    setLastShownLevel(levelsProgress(), isToldLater ? lastToldLevel() : levelsProgress());
}

std::string LevelsChainSingleEvent::conversation() const {
    std::string talk = newestTalk();
    return IslandCast::areAllHereFor(talk) ? talk : "";
}

std::string LevelsChainSingleEvent::newestTalk() const {
    // Goes down from the newest win and takes the first talk that isn't empty, so older ones are
    // passed over. With talks at 0 and 3 only, 0 told and 2 won, it looks at 2 and 1 and finds
    // none. An empty list starts at -1 and ends at once.
    for (int level = std::min(levelsProgress(), int(conversations_.size()) - 1); level > lastToldLevel();
         --level)
        if (!conversations_[size_t(level)].empty()) return conversations_[size_t(level)];
    return "";
}

void LevelsChainSingleEvent::openRewardPopup(Action<> onClosed) {
    // Without a map in the scene just the popup comes.
    if (auto map = S::di<LevelsChainSingleEventView>()) map->openGift(dueReward()->levelProgress);
    showCurrentReward(rewardBlueprint, std::move(onClosed));
}

void LevelsChainSingleEvent::debugSetProgress(int progress) {
    SinglePlayerEventWithLevelsPack::debugSetProgress(progress);
    // Both marks follow, so a progress set by hand brings neither win animation nor talk.
    setLastShownLevel(progress, progress);
}

}
