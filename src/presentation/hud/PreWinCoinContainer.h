// Counts the coins of the show at the end of a won level: they fly to it from the bonuses that go off, and each makes it
// swell. A tap skips the show.
#pragma once

#include "engine/assets/Sprite.h"
#include "engine/ui/Label.h"
#include "level/session/FMInGameCycleController.h"

namespace game {

class PreWinCoinContainer : public Scriptlet {
public:
    static constexpr double patience = 1; // seconds until it is said that a tap skips the show

    Ref<SceneNode> counter, skip_; // out of sight until the show begins
    Ref<SceneNode> skipText;       // below the middle of the board
    Ref<SceneNode> moves;          // where they are counted
    Ref<Label> coinsLabel;
    Ref<SceneNode> coinFlyTarget, scaleTarget;
    Ref<Sprite> coin;
    float coinWidth = 0.5f;                    // on the board
    int coinsPerBurst = 4;                     // at most; each stands for a share of what the bonus pays
    float stepPerCoin = 0.3f, maxValue = 1.6f; // how far a coin makes the counter swell
    float upSpeed = 6, downSpeed = 3;          // of its scale, a second

    void show(const Ref<FMInGameCycleController>& session);
    void setCoinsLabel(int coins);
    void notifiOnFlown(); // a coin has landed
    void skip();
    bool isSkippable() const { return skip_->isActive(); } // the show runs

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<PreWinCoinContainer>&);

private:
    void onStarted();
    void showSkipText();
    void onCoinsEarned(Vec3 place, int coins);
    void onResult(GameResult before, GameResult now);

    Ref<FMInGameCycleController> session_;
    int coins_ = 0;
    float target_ = 1;
};

}
