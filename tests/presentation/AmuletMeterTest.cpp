/*
 * Plays a small level in the Level scene and watches the meter in its HUD fill, give its power and
 * start again. The fixture loads the scene and finds the meter, play() puts a board into the scene
 * and waits until the player could move, and fire() sets off a cell. The tests then set the
 * progress by hand and let engine time pass, because the meter gives its power only after an
 * animation.
 */
#include "core/log/DebugModel.h"
#include "engine/device/Prefs.h"
#include "engine/scene/Scenes.h"
#include "models/ingame/LevelText.h"
#include "presentation/hud/InGameCircleProgress.h"
#include "presentation/scene/LevelScene.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class AmuletMeterTest : public testing::Test {
protected:
    AmuletMeterTest() : engine(TestGame::withContent()) {
        // The flag is static and outlives the test, so the destructor turns it off again for the
        // tests after it.
        DebugModel::disableHints = true;
        Scenes::load("Level");
        engine.frames(10);
        scene = Scenes::find<LevelScene>();
        meter = scene->hud->node()->get<InGameCircleProgress>();
        meter->disableUntilLevel = 0;
        Prefs::setInt(InGameCircleProgress::tutorialPrefKey, 1);
    }
    ~AmuletMeterTest() { DebugModel::disableHints = false; }
    // Only the colours differ between calls, so a different toFull() comes from them alone. The
    // wait ends after 640 frames even if the session never becomes ready.
    void play(const std::string& colours) {
        auto level = std::make_shared<LvlModel>(18, "18");
        std::vector<LevelText::Problem> errors;
        level->setInGame(LevelText::read("name: Two\nmoves: 9\ngoals: redBlock 99\ncolours: " + colours +
                                             "\nlegend: a = bigBombBlockView, f = fireworkBlockView\nboard:\n"
                                             "  f R G B R G a\n  R G B R G B R\n  G B R G B R G\n"
                                             "  R G B R G B R\n  a R G B R G a\n",
                                         errors));
        ASSERT_TRUE(errors.empty());
        scene->play(level);
        for (int i = 0; i < 640 && !scene->session()->isUserInterventionAwaiting(); ++i) engine.frames(1);
    }
    void fire(int column, int row) {
        auto session = scene->session();
        session->fire(session->grid()->globalGetCellPositionForced({column, row}));
    }

    TestGame engine;
    Ref<LevelScene> scene;
    Ref<InGameCircleProgress> meter;
};

}

TEST_F(AmuletMeterTest, blastsChargeItByTheirSizeAndAFullOneGivesItsPower) {
    play("red green blue yellow");
    EXPECT_EQ(meter->toFull(), 14);
    EXPECT_EQ(meter->progress(), 0);
    // Row 0 is the lowest line of the text, so this hits the bomb in the lower left corner.
    fire(0, 0);
    engine.seconds(3);
    EXPECT_EQ(meter->progress(), 3);

    int given = 0;
    meter->useAmuletAction.add({meter.get(), [&] { ++given; }});
    // 16 is 2 more than the 14 it takes, and those 2 must be left after the power is given.
    meter->setProgress(16);
    engine.seconds(3.5); // it fills, then it pulses for three seconds
    EXPECT_EQ(given, 0);
    engine.seconds(3);
    EXPECT_EQ(given, 1);
    EXPECT_EQ(meter->progress(), 2) << "what was too much stays";

    // While canPulse is false a full meter holds its power back; once it is true again the power
    // comes without another change of progress.
    meter->canPulse = false;
    meter->setProgress(20);
    engine.seconds(6);
    EXPECT_EQ(given, 1) << "somebody explains it";
    meter->canPulse = true;
    engine.seconds(4);
    EXPECT_EQ(given, 2);

    play("red green blue");
    EXPECT_EQ(meter->toFull(), 16);
    EXPECT_EQ(meter->progress(), 0);
}

}
