// Follows the session of a level, and the one that takes its place. One that comes late first hears what has happened so
// far.
#pragma once

#include "level/session/BaseInGameCycleController.h"

namespace game {

class BaseInGameStateObserverElement : public Scriptlet {
public:
    void onEnable() override;
    void onDisable() override;
    static void describe(Describe<BaseInGameStateObserverElement>&);

protected:
    Ref<BaseInGameCycleController> inGameCycleController; // absent until the scene has one

    virtual void inited() {}
    virtual void loaded() {}
    virtual void started() {}
    virtual void resumed() {}
    virtual void paused() {}
    virtual void finished() {}
    virtual void onPreWin() {}
    virtual void onGameWin() {}
    virtual void onPreLose() {}
    virtual void onGameLoss() {}
    virtual void onTargetCompleted() {} // the last required goal is reached; the board may still move

private:
    Steplet bind();
    void replay();
    void onStateChanged(InGameState before, InGameState now);
    void onResultChanged(GameResult before, GameResult now);
    void onGoalProgress();

    bool areTargetsCompleted_ = false;
};

}
