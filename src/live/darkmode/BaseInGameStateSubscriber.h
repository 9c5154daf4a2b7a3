// Outlives the scenes, and learns of the levels that concern it: when one has been loaded, and when it is won.
#pragma once

#include "engine/base/Steplet.h"
#include "level/Events.h"
#include "level/session/BaseInGameCycleController.h"

namespace game {

class BaseInGameStateSubscriber : public Scriptlet {
public:
    void onStart() override;
    static void describe(Describe<BaseInGameStateSubscriber>&);

protected:
    virtual bool isTargetLevel() const = 0;
    virtual void onInGameLoaded() {}
    virtual void onInGameWin() = 0; // what it changes of the player's data is saved together with the win
    virtual void onSceneChanged() {}

    Ref<BaseInGameCycleController> inGameCycleController;

private:
    void onSceneLoaded();
    Steplet subscribeOnInGameResults();
    void onLevelWon(const LevelWon&);
};

}
