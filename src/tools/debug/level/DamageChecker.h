// Whether the level has cost a life already: from its first move on.
#pragma once

#include "level/session/FMInGameCycleController.h"
#include "tools/debug/BaseDebugTool.h"

namespace game {

class DamageChecker : public BaseDebugTool {
public:
    bool isDamage() const { return isDamage_; }
    void damage() { isDamage_ = true; }
    void cure() { isDamage_ = false; }

    void onEnable() override {} // also where there are no tools
    void onStart() override;
    static void describe(Describe<DamageChecker>&);

private:
    Steplet waitForScenes();
    void onSceneLoaded();
    void onFinishStep(UserIntervention);

    Ref<FMInGameCycleController> level_;
    bool isDamage_ = false;
};

}
