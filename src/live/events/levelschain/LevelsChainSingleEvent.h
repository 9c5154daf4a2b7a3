// A map with levels of its own. It lies in a scene of its own, to which the event's icon leads: a point for each level, gifts
// at some of them, and a figure that goes on after each win. After some levels somebody has a word to say.
//
// What makes one map differ from another are its parameters and its bundle. So all are copies of one blueprint, which
// SinglePlayerEventManagerChainsController makes:
//
//   "buoys": {"startpopup": "Events/BuoysStart", "timeoutpopup": "Events/BuoysSummary",
//             "conversations": ["buoys_0", "", "", "buoys_3"],                         by levels won
//             "rewards": [{"lvl": 3, "product": "map_3"}, {"lvl": 10, "product": "map_10"}]}
//
// Without "rewards" those of the blueprint count. "bundle" names another one than the event's name does, "path" a folder in
// it, "bundles" more of them; "view", "icon", "loader" and "levels" are assets in it, where they have other names than these.
#pragma once

#include "app/scenes/SceneLoaderManager.h"
#include "live/events/framework/SinglePlayerEventWithLevelsPack.h"

namespace game {

class LevelsChainSingleEvent : public SinglePlayerEventWithLevelsPack, public virtual ISceneLoaderProvider {
public:
    static constexpr const char* sceneTag = "eventsLobby";

    Ref<SceneNode> rewardBlueprint; // a PopupRewardObject

    const PathAndBundleNamePair& view() const { return view_; }     // a LevelsChainSingleEventView
    const PathAndBundleNamePair& loader() const { return loader_; } // the picture while it loads

    bool isSingleEventsScene() const; // and the map is this one
    void goToSingleEventsScene();
    static void leaveSingleEventsScene();
    void showProgressExternal() override { goToSingleEventsScene(); }
    void interruptActivation(); // its map can't be had: what was reached is paid, and the run is over

    // How many won levels the player has seen on the map; -1: none has been there yet.
    int lastShownLevel() const { return getIntUserDataValue(lastShownKey, -1); }
    // What is to be said about the levels won since the last talk; may be empty. It waits for whoever is away.
    std::string conversation() const;
    void markShown(); // all that was won, and what is said about it now

    Ref<SceneLoaderFactory> getSceneLoaderFactory(const std::string& sceneName) override;
    void init() override;
    void onSceneChanged() override;
    void showProgress(Action<> done) override;
    bool isRewardOnIsland() const override { return isFinished() && needToReward(); } // until then on the map
    bool deactivate() override;
    void debugSetProgress(int progress) override;
    static void describe(Describe<LevelsChainSingleEvent>&);

protected:
    bool startNewEvent() override;
    std::vector<std::string> runPrefs() const override;
    void onReallyActivated() override;
    void openRewardPopup(Action<> onClosed) override; // on the map, or wherever the player is

private:
    static constexpr const char *lastShownKey = "LastShownLevel", *lastToldKey = "LastToldLevel";

    int lastToldLevel() const { return getIntUserDataValue(lastToldKey, lastShownLevel()); }
    void setLastShownLevel(int level, int toldLevel);
    std::string newestTalk() const;

    PathAndBundleNamePair view_, loader_;
    std::vector<std::string> conversations_; // by levels won
};

}
