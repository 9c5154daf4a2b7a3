// Opens a lobby. It keeps the loading screen until all is there that the lobby needs, lets it go, and runs at most one item
// that belongs to the start; the queue of the lobby begins after that.
//
// What isn't there in time is named in the log, and the lobby opens without it; it joins when it comes.
#pragma once

#include "core/registry/Service.h"
#include "engine/base/Lock.h"
#include "lobby/scenarios/AbstractScenarioItem.h"

namespace game {

class BaseLobbyStartScenario : public Scriptlet {
public:
    std::vector<Ref<AbstractScenarioItem>> crunchItems; // for the start; the first that wants to runs
    std::vector<Ref<AbstractScenarioItem>> idleItems;   // likewise after those, but not between two lobbies
    double longestWait = 10;                            // seconds

    bool isExecuting() const { return isExecuting_; }
    Event<BaseLobbyStartScenario*> scenarioCompleted;

    void onCreate() override;
    void onEnable() override;
    static void describe(Describe<BaseLobbyStartScenario>&);

protected:
    virtual std::vector<std::string> missingParts() const; // of what the lobby needs
    virtual void onPartsAwaited() {} // the screen is still there; usually all parts are, too
    virtual void fillLuaVariables() {}

private:
    Steplet start();
    static void showSigns();
    Steplet prepare(Lock& signsAway);
    Steplet waitForParts(double until) const;
    Steplet startStory();
    static Steplet askPlayer();
    static void sendStartLobbyEvent();
    static void sendAssetBundleVariantEvent();
    static void trySwitchMainOfferManager();
    Service<IScenarioItem> startItem() const;

    bool isExecuting_ = false;
};

}
