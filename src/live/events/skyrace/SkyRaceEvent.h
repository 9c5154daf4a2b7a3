// The sky race: the player and four animals rise in balloons, a step with each level won. Who takes part has a network, and
// goes to the clouds; the first three there get a chest. SkyRaceController, beside it, leads the race.
#pragma once

#include "live/events/framework/SimpleSinglePlayerEvent.h"

namespace game {

class SkyRaceEvent : public SimpleSinglePlayerEvent {
public:
    std::string noInternetPopupName = "NoInternetPopup";

    Event<> raceActivatedEvent;

    bool isEventAccepted() const; // the player takes part in this run
    static bool isInternetAvailable();
    void grantAccess();
    void setup(int maxProgress) { maxProgress_ = maxProgress; }
    void notifySomethingHappened() { somethingChangedEvent.raise(); }
    void openMainPopupByScenario();
    void finish() { onTimeout(); }                      // nobody flies on
    std::string claimId(const std::string& step) const; // "skyRace.2027-01-14.1"

    int maxProgress() const override { return maxProgress_; }
    void showProgressExternal() override;
    bool isReadyToActivate() const override;
    void followOtherDevices() override;
    void init() override;
    bool deactivate() override;
    void debugSetProgress(int progress) override;
    static void describe(Describe<SkyRaceEvent>&);

protected:
    bool startNewEvent() override;
    std::vector<std::string> runPrefs() const override;
    int storedLevels(const SharedRun& run) const override;
    void onReallyActivated() override;
    void payWhatIsDue(Action<> done) override;
    bool isAnythingDue() const override;
    void payUnseen() override;
    bool hasSummary() const override;
    bool hasStart() const override { return isInternetAvailable() && SimpleSinglePlayerEvent::hasStart(); }

private:
    static constexpr const char *acceptedKey = "EventAccepted", *runKey = "Run";

    int maxProgress_ = 0;
    bool isComplete_ = false; // its content
};

}
