// Something that goes on beside the levels for some days: it has a name, a time, a progress, and windows that tell of it.
//
// The name of its node is the key of all that is stored of it and of its amounts in the game's parameters, for ever. The
// SinglePlayerEventManager begins it, and ends it when it says so.
//
//     idle > activate() > its bundles are there: onActivate > a run > its time is up, or all is won: isFinished
//          > on the island: what was reached is paid, a summary is read > readyToDeactivate > deactivate() > idle
//
// All of the way's end happens on the island, also when the game was closed for weeks. After a restart the run goes on where
// it was.
//
// The player may go on with another device. What that has changed comes at any moment on the island, and is read again at once:
// followOtherDevices(). So each kind stores all of a run in its progress, names its values in runPrefs(), and what two devices
// can earn side by side in amounts(): see SharedRun.
//
//   class Kites : public RuxaBaseSinglePlayerEvent { void showProgress(Action<> done) override; … };
#pragma once

#include "app/bundles/AssetBundleLoader.h"
#include "core/json/JSONNode.h"
#include "core/steplets/NotScriptletTimer.h"
#include "core/util/PathAndBundleNamePair.h"
#include "data/entities/UDModification.h"
#include "data/parameters/GameParametersCollection.h"
#include "live/events/framework/BaseSinglePlayerEventGroup.h"
#include "live/events/framework/EventRun.h"
#include "lobby/scenarios/IScenarioItem.h"
#include "ui/widgets/ProgressBarController.h"

namespace game {

// Which lessons the player has had.
class IGetTutorialInfo {
public:
    virtual ~IGetTutorialInfo() = default;
    virtual bool isTutorialShowed(const std::string& tutorialName) const = 0;
    virtual void setTutorialShowedValue(const std::string& tutorialName, bool value) = 0;
};

// A reminder of an event's next run.
struct PushNotification {
    std::string name; // in NotificationsCollection
    int delay = 0;    // seconds after its start, or before its end if that is negative
    static void describe(Describe<PushNotification>&);
};

class BaseSinglePlayerEvent : public Scriptlet, public IGetTutorialInfo, public IProgressBarObservable {
public:
    using Listeners = Event<Ref<BaseSinglePlayerEvent>>;

    int levelShowFrom = 0;     // the player has to be past this level
    std::string questShowFrom; // and done with this quest; empty: none
    int levelsTillEnd = 0;     // so many levels must be ahead when a run begins
    // Who came so far in the last run has seen enough of it.
    int levelsThreshold = std::numeric_limits<int>::max();
    std::string startEventPopupName; // once, when a run begins. Without a name there is no such window
    std::string mainPopupName;       // its own window
    std::string winEventPopupName;   // for a reward
    std::string loseEventPopupName;  // the summary of a run
    std::vector<std::string> requiredBundleNames;
    // Blueprints that take the event: its icon beside the island, what it does in a level, its sign there, and what stands
    // on the beach while it runs. Each may be missing.
    PathAndBundleNamePair lobbyIcon, levelHook, levelSign, decoration;
    std::vector<PushNotification> pushNotifications;
    std::string group;    // those of one group never run together; empty: a group of its own
    int placeInGroup = 0; // the lowest comes first

    Listeners onActivate, onDeactivate;
    Listeners readyToDeactivate; // it asks its manager to end it
    Event<> somethingChangedEvent;

    std::string name() const;
    bool isActive() const { return active_.has_value(); }
    bool isReallyActivated() const { return isReallyActivated_; } // all that it needs is there
    bool isFinished() const { return isFinished_; }               // its time is up, or all is won
    void setFinished(bool isFinished);
    DateTime endDateTime() const { return endDateTime_; }
    int64_t secondsToEnd() const; // by the clock, also while the timer stands
    const std::shared_ptr<NotScriptletTimer>& timer() const { return timer_; }
    const BaseSinglePlayerEventGroup* eventGroup = nullptr; // the manager's

    int levelsProgress() const; // of this run; -1: none goes on
    virtual void setLevelsProgress(int value);
    virtual int maxProgress() const { return 0; }
    float progress() const;                                    // percent
    virtual int doneInRun() const { return levelsProgress(); } // for the summary
    virtual int allInRun() const { return maxProgress(); }
    virtual LobbyTurn summaryTurn() const { return LobbyTurn::Over; }

    // For the manager, in this order.
    virtual void init();
    virtual bool isReadyToActivate() const;
    virtual int levelsAhead() const;                  // that can be played for it
    bool hasRunIn(const EventWindow& window) const;   // each window of the calendar brings one run
    bool hasRested(std::chrono::seconds pause) const; // since its last run ended
    void activate(DateTime end,
                  std::optional<DateTime> begin = {}); // the latter is that of its window in the calendar
    // The latest run, as it is stored: it may have begun, gone on or ended on another device.
    const SharedRun& run() const { return run_.state(); }
    std::string progressPref() const { return run_.pref(); }
    // Another device has stored another state of its run, or another run.
    virtual void followOtherDevices();
    // Of the stored run, which needn't be active yet: whoever runs the game has changed the calendar.
    bool moveEnd(DateTime end); // false: it has an end of its own
    // On each visit, and when the clock was set: whoever was ahead and is back gets nothing that lasts longer than it should.
    virtual void followClock();
    static bool isOnIsland();      // runs begin, pay and end there, not on the map of an event
    virtual void onSceneChanged(); // a lobby has loaded
    virtual bool deactivate();     // false: it has to show something first, and will ask
    virtual std::vector<std::string> whyIsNotReadyLog() const; // empty: it is
    std::vector<std::string> whyNoneBegins()
        const; // for this player, however it is with bundles and products

    // After a level, once the island is quiet: the kind shows what that has brought, and calls back once.
    virtual void showProgress(Action<> done) { done(); }
    virtual void showProgressExternal() { openMainPopup(); } // a tap on its icon
    virtual void openMainPopup() { openEventPopup(mainPopupName); }
    void openEventPopup(const std::string& popupName, Action<> callback = {}); // which is given the event

    bool isTutorialShowed(const std::string& tutorialName) const override;
    void setTutorialShowedValue(const std::string& tutorialName, bool value) override;

    // By the whole name of a pref: see EventRun.
    std::string runValue(const std::string& pref) const { return run_.value(pref); }
    void setRunValue(const std::string& pref, const std::string& value);
    // Stored under the event's name, or its group's, and the key.
    int getIntUserDataValue(const std::string& key, int fallback) const;
    void setIntUserDataValue(const std::string& key, int value);
    int getGroupIntUserDataValue(const std::string& key, int fallback) const;
    void setGroupIntUserDataValue(const std::string& key, int value);
    // The same as a change, to be saved together with a reward: see Claim.
    std::shared_ptr<UDModification> intUserDataChange(const std::string& key, int value) const;

    GameParametersCollection getParameters() const; // the event's own
    GameParametersCollection runParameters() const; // the same, but a run keeps those with which it began
    void saveEventProgress();
    // Of what a step of this run has earned: see Claim. "juiceBar.2027-02-05 12.3"
    std::string rewardMark(int step) const;
    // What was changed by these is told once it is paid. `values` are others of its run that change with them, by their keys.
    UDModifications progressChanges(int levelsProgress, const std::map<std::string, int>& values = {}) const;
    void tellProgress(int before) { levelsProgressChanged_.raise(before); }

    int value() const override { return levelsProgress(); }
    int maxValue() const override { return maxProgress(); }
    Event<int>& onValueChanged() override { return levelsProgressChanged_; }

    virtual void debugSetProgress(int progress) { setLevelsProgress(progress); }

    static void describe(Describe<BaseSinglePlayerEvent>&);

protected:
    static constexpr const char* startPopupKey = "startPopupShowed";
    std::string key(const std::string& suffix) const { return name() + suffix; } // of a pref

    virtual bool startNewEvent(); // false: no run begins
    // Of a new run, in seconds; 0: as long as its window is open.
    virtual int ownDuration() const { return 0; }
    virtual void prepare() { onReallyActivated(); } // its bundles are there: what else it needs comes first
    virtual void onReallyActivated();
    virtual void onTimeout();
    // Tells once that a run has begun.
    virtual bool hasStart() const { return !startEventPopupName.empty(); }
    virtual void showStart(Action<> done) { openEventPopup(startEventPopupName, std::move(done)); }
    void markStartShown();
    virtual void showEnd(Action<> done) { done(); } // between the last reward and the summary
    // All that was reached and not paid yet; at the end of a run, too.
    virtual void payWhatIsDue(Action<> done) { done(); }
    virtual bool isAnythingDue() const { return false; }
    virtual void payUnseen() {}                                 // the same at once, without a window
    virtual bool hasSummary() const { return doneInRun() > 0; } // who didn't take part reads none

    virtual bool loadEventProgress(); // false: it can't be read, and a new run begins
    virtual JSONNode writeProgress() const { return progress_; }
    // Persistent prefs that belong to a run, by their whole names, and come with it to the player's other devices.
    virtual std::vector<std::string> runPrefs() const;
    // So much there is of what devices can earn side by side; loadEventProgress() reads it by sharedAmount().
    virtual SharedRun::Amounts amounts(int levelsProgress) const { return {{levelsKey, levelsProgress}}; }
    int sharedAmount(const std::string& name,
                     int stored) const; // the latter is of a run that was stored without them
    // Of a run that another device has stored. Levels that any device can win add up; else those of the run that is further count.
    virtual int storedLevels(const SharedRun& run) const;
    int addedLevels(const SharedRun& run) const { return std::min(run.sum(levelsKey), maxProgress()); }
    static constexpr const char* levelsKey = "levels";

    // In the lobby's queue, once: false when there is none. The safe one waits until the event is really active.
    bool addSafeIdleScenario(
        LobbyTurn turn, Action<Action<>> scenario, std::function<bool()> condition = [] { return true; },
        bool isHighPriority = false);

    // What came of several devices; it is saved with the run's next change.
    void setGained(const std::string& suffix, int value) { run_.setValue(key(suffix), Text::toText(value)); }

    JSONNode progress_; // free for each kind; a run begins with a copy of the event's parameters

private:
    void giveWay();
    std::string progressText(int levelsProgress, const std::map<std::string, int>& values = {},
                             bool isOver = false) const;
    Steplet endRun(Action<> done);
    Steplet endUnseen();
    void sumUp(Action<> done, bool withWindow);
    void onTimer(ITimer*) { onTimeout(); }

    std::shared_ptr<NotScriptletTimer> timer_;
    DateTime endDateTime_;
    EventRun run_{*this};
    std::optional<SharedRun> active_; // the one that goes on here, as it was when it came here
    bool isReallyActivated_ = false, isFinished_ = false;
    Ref<Scriptlet> endsIn_; // the lobby's queue that will end the run
    std::unique_ptr<AssetBundleLoader> assetBundleLoader_;
    Event<int> levelsProgressChanged_;
};

}
