// Bubbles that follow the course of the game.
#pragma once

#include "engine/motion/Tween.h"
#include "level/bubbles/BlobController.h"

namespace game {

// There are few moves left: once, and again only after there were more.
class StepsBlobController : public BlobController {
public:
    int stepCount = 3;

    void registerSession(const Ref<AbstractInGameCycleController>& session) override;
    static void describe(Describe<StepsBlobController>&);

private:
    void onStartStep();
    bool isShown_ = false;
};

// The last goal is reached.
class PreWinBlobController : public BlobController {
public:
    double blobShowDelay = 0; // seconds, once it has its turn

    bool displayBlob() override;
    void registerSession(const Ref<AbstractInGameCycleController>& session) override;
    static void describe(Describe<PreWinBlobController>&);
};

// The player has swapped two bonuses, and seen what they do.
class ShuffleComboBlobController : public BlobController {
public:
    double delay = 1; // seconds

    void registerSession(const Ref<AbstractInGameCycleController>& session) override;
    static void describe(Describe<ShuffleComboBlobController>&);

private:
    void onFinishStep(UserIntervention what);
    void ask();
    Tween request_;
};

// The level has come to one of these results while it is in one of these states.
class ConcreteGameResultBlobController : public BlobController {
public:
    std::vector<InGameState> availableCurrentInGameState;
    std::vector<GameResult> availableCurrentGameResult;

    void registerSession(const Ref<AbstractInGameCycleController>& session) override;
    static void describe(Describe<ConcreteGameResultBlobController>&);
};

// The level has gone from one of these states to one of those.
class ConcreteInGameStateBlobController : public BlobController {
public:
    std::vector<InGameState> availablePrevInGameStates, availableCurrentInGameState;
    bool waitForSceneLoader = false; // not behind a loading screen

    void registerSession(const Ref<AbstractInGameCycleController>& session) override;
    static void describe(Describe<ConcreteInGameStateBlobController>&);

private:
    Steplet ask();
};

}
