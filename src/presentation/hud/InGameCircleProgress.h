// The amulet beside the board: energy flies to it from each bonus that goes off. When it is full it pulses, then it gives
// its power away and begins again with what was too much.
#pragma once

#include "engine/base/Random.h"
#include "engine/ui/Image.h"
#include "level/blocks/bonus/MagicCandyBlock.h"
#include "level/session/FMInGameCycleController.h"

namespace game {

class InGameCircleProgress : public Scriptlet {
public:
    static constexpr const char* tutorialPrefKey = "tutorOnDamageMagicCandyBlock";

    Ref<SceneNode> meter; // hidden in levels without it
    Ref<Image> mainTexture;
    Ref<Image> pearl; // grey but while the full meter pulses
    Ref<SceneNode> damagePart, powerUpEffect;
    Ref<SceneNode> glowEffect;                                // while nothing has come for a while; optional
    std::vector<float> progressDelta{0, 2, 3, 4, 6};          // by the radius of a blast
    std::vector<float> amuletToFull{1, 1, 1, 16, 14, 12, 10}; // by the number of the level's colours
    float chainMultiplicator = 1.5f;                          // for parts of one chain
    int disableUntilLevel = 11;                               // the first one of the main season with it
    int pulsesCount = 6;                                      // up and down
    double pulseDuration1 = 0.3, pulseDuration2 = 0.7;        // seconds: up, down
    float durationRate = 0.14f;                               // seconds of flight for each unit of the way

    void show(const Ref<FMInGameCycleController>& session);
    bool canPulse = true; // a full one waits for it

    void setProgress(float value);
    void multiplyProgressDelta(float multiplier);
    void addSceneNode(const Ref<SceneNode>& blueprint) { instantiate(blueprint, meter); }
    float progress() const { return progress_; }
    float toFull() const { return toFull_; }
    Event<> charged;         // by a part that has arrived
    Event<> useAmuletAction; // from the middle of the meter

    void onFrame() override;
    void onDisable() override { hearCharge(false); }
    static void describe(Describe<InGameCircleProgress>&);

private:
    void onBlast(const Ref<MagicCandyBlock>& bonus);
    void onArrival(float charge, int colour);
    void pulse();
    void hearCharge(bool isRising);
    bool isShownIn(const LvlModel& level) const;

    Ref<FMInGameCycleController> session_;
    float progress_ = 0, toFull_ = 1, currentSpeed_ = 0;
    int pulseCur_ = 0;
    double lastPart_ = 0; // game time
    enum class SoundState { stopped, playing, paused } chargeSoundState_ = SoundState::stopped;
    Random chance_{1}; // its own, so that it changes no game
    struct Chain {
        int blasts = 0, arrived = 0;
    };
    std::map<int, Chain> chains_; // by death colour
};

}
