// Reports to one collecting service: chooses what it shall know, and puts it into its form.
//
// Each game event comes as its name and its arguments in texts, truths as "True" and "False". What a tracker adds to the
// map is seen by those after it. All of it is called only once the player has agreed.
#pragma once

#include "core/registry/Service.h"
#include "data/parameters/GameParameters.h"
#include "engine/scene/Scriptlet.h"
#include "telemetry/analytics/Analytics.h"

namespace game {

class BaseAnalyticsTracker : public Scriptlet {
public:
    using Texts = std::map<std::string, std::string>;
    static constexpr int tutorialCompleteLevelNumber = 5;

    virtual Analytics typeAnalytics() const = 0;
    virtual void initialize(); // once
    virtual void track(const std::string& eventName, Texts& paramObjects, int optionalValue) = 0;
    virtual void trackPurchase(const Texts& parameters, bool validated) = 0; // validated: by a real store
    virtual void forget(); // the player's yes is over: what it keeps goes, and soon it does, too

    static void describe(Describe<BaseAnalyticsTracker>&);

protected:
    // The player's focus group, once the server session is open, and each new one.
    virtual Steplet doTrackFG(std::string id);
    // The player's id on the server, empty as long as that hasn't told it, and each new one.
    virtual Steplet storeUserId(std::string userId);

    Steplet waitForGameParameters();
    Service<GameParameters> gameParameters; // null until that has ended

    static Steplet waitForUserData();

    static std::string textOf(const Texts& paramObjects, const std::string& key); // empty when there is none
    // The level of an event: its title may be its number, which otherwise comes as "level".
    static std::optional<int> levelNumber(const Texts& paramObjects);
    // The same with the season; nothing when the event doesn't tell both.
    struct Level {
        int number = -1;
        bool isMainSeason = false;
    };
    static std::optional<Level> tryGetValidValues(const Texts& paramObjects);
    static std::optional<int> mainSeasonLevel(const Texts& paramObjects); // nothing for another season
    // One that was won; nothing when the event is another one.
    static std::optional<int> checkLevelCompletion(const std::string& eventName, const Texts& paramObjects);
    static bool checkTutorialCompletion(const std::string& eventName, const Texts& paramObjects);

    // Days and seconds since the game was installed. Before the profile is loaded: false, and 0.
    static bool checkRetentionDayN(int day);
    static int secondsFromInstall();

    // What players do together, worth an event of its own in some services.
    static bool isAdditionalInterestingEvent(const std::string& eventName);

private:
    void onFGChanged();
    void onLogin();
    Steplet trackFG();

    std::string userId_;
};

}
