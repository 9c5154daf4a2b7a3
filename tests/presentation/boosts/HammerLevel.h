// The game as it ships, in a level where the hammer is open and nothing is explained.
#pragma once

#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Scenes.h"
#include "level/boosts/BoostSwitcher.h"
#include "level/boosts/LocalBoost.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

// Goes through the preloader into level 12 and fetches what the derived tests need. Hints are
// turned off before the level loads, and the scene's objects are asked for only once it has had
// time to start.
class HammerLevel : public testing::Test {
protected:
    HammerLevel() {
        Scenes::load("Preloader");
        game.seconds(1.5);
        DebugModel::disableHints = true;
        auto levels = D::i<AbstractGEManager>()->getModelManager();
        D::i<IGameSceneLoader>()->loadLevel(levels->getModel<LvlModel>("12"));
        game.seconds(4);
        session = S::di<FMInGameCycleController>();
        boosts = S::di<BoostSwitcher>();
        hammer = boosts->boostFor("boostHammer").as<LocalBoost>();
    }
    // The flag is static and would otherwise carry over into later tests of the same run.
    ~HammerLevel() override { DebugModel::disableHints = false; }

    TestGame game{TestGame::withContent()};
    Ref<FMInGameCycleController> session;
    Ref<BoostSwitcher> boosts;
    Ref<LocalBoost> hammer;
};

}
