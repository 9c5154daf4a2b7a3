// Keeps the island smooth on weak devices: measures the frame rate while nothing is in the way, takes all decorations away
// when it is too low, and brings them back one by one after a long run of good measurements.
//
// Which groups are off is kept on the device. At the first start its performance decides.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"
#include "lobby/anim/ILobbyEffects.h"

namespace game {

class FXDisabler : public Scriptlet, public virtual ILobbyEffects {
public:
    enum Group { Waterfalls, Blicks, Ground }; // go in this order, and come back in the opposite one
    static constexpr std::array keys{"lobbyWaterfalls", "lobbyBlicks",
                                     "lobbyWaterDisable"}; // there: it's off

    static inline bool isMeasuring = true;

    int minTargetFPS = 30;                           // too slow, unless the game is held at such a rate
    float timeToCheckFrames = 5;                     // seconds of a measurement
    int goodFramesToEnable = 10;                     // measurements for each group that comes back
    Ref<SceneNode> waterfalls, blicks, lightObjects; // the last go with the blicks

    bool isShowAnim() const override { return true; }
    bool allDisabled() const { return isOff(Ground); }

    void disableAllObjects();
    void enableAllObjects();
    void disableSingleObject(); // the next one
    void enableSingleObject();  // the last one
    void recountFPS();          // from the next start on all are there; measures twice as long

    void onCreate() override;
    void onStart() override;
    void onLateFrame() override;
    void onPause(bool isPaused) override;
    static void describe(Describe<FXDisabler>&);

private:
    static bool isOff(Group group);
    static void chooseByPerformance();
    Steplet start();
    void turn(Group group, bool isOn);
    void show(Group group, bool isShown);
    void judge(double frameRate);

    double windowTime_ = 0, windowStart_ = 0; // seconds
    long windowFrame_ = 0;                    // the first one
    bool isWindowGood_ = false;               // nothing was in the way
    int goodWindows_ = 0;
};

}
