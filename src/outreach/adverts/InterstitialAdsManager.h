// Shows the films that nobody asked for: mostly between a level and the lobby, whose loading screen waits meanwhile; else when
// too much time has passed without one. The parameters "ads", "interstitials" say how often.
//
// A game server may switch this off at the log-in. Then the rules beside it decide at the end of a level.
#pragma once

#include "core/json/JSONNode.h"
#include "core/steplets/PauseOnPauseTimer.h"
#include "goods/adverts/AdsAvailabilityValidator.h"

namespace game {

class InterstitialAdsManager : public Scriptlet {
public:
    std::vector<Ref<AdsAvailabilityValidator>> interstitialAdsValidators; // all have to hold

    bool newInterstitialsAllowed() const { return allowInterstitials_; }
    bool hasShownAny() const;           // to this player
    double secondsSinceLastAds() const; // of any kind, or since the start
    void onLevelFinish();

    void onCreate() override;
    static void describe(Describe<InterstitialAdsManager>&);

private:
    Steplet start();
    void onLogin(const JSONNode& answer);
    void updateTimer();
    void onSceneLoadStart();
    void onSceneReadyToShow();
    Steplet show(std::string location);
    Steplet play(std::string location);
    bool isAllowedNow(const std::string& location) const;
    static double sessionAge();

    Ref<PauseOnPauseTimer> timer_;
    DateTime lastShow_;
    bool allowInterstitials_ = true, isShowing_ = false;
    bool comesFromLevel_ = false;
};

}
