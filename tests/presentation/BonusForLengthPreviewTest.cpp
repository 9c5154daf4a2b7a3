/*
 * Follows one bonus preview on its flight from the HUD's counter to a cell, checking its place,
 * its opacity and its end. The Level scene's own session is replaced by a KDInGameCycleController,
 * which has the AutoCompleting whose event starts the flight.
 */
#include "presentation/hud/BonusForLengthPreview.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "level/spare/KDInGameCycleController.h"
#include "models/ingame/ShippedBoards.h"
#include "presentation/scene/LevelScene.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

TEST(BonusForLengthPreviewTest, fliesFromTheCounterToWhereTheBonusComes) {
    TestGame engine(TestGame::withContent());
    Scenes::load("Level");
    engine.frames(10);
    auto scene = Scenes::find<LevelScene>();
    // The level is taken before its session is destroyed, as the new session loads the same one.
    auto level = scene->session()->currentLvl();
    destroyNow(scene->session()->node());
    auto session = SceneNode::create("Session")->add<KDInGameCycleController>();
    engine.frames(1);
    session->loadBoard(level);
    scene->hud->show(session);

    auto place = session->grid()->globalCellPositionList().back();
    Vec3 from = scene->hud->counter->node()->position(), to = place->node()->position();
    session->node()->get<AutoCompleting>()->previewStarted.raise(place);
    engine.seconds(0.05);
    auto preview = Scenes::find<BonusForLengthPreview>();
    ASSERT_TRUE(preview);
    EXPECT_LT((preview->node()->position() - from).length(), 0.01f);
    EXPECT_EQ(preview->node()->inChildren<SpriteRenderer>()->colour.a, 1);
    // A value of -1 must leave the picture visible, at opacity 0.4.
    preview->setPropability(-1);
    EXPECT_FLOAT_EQ(preview->node()->inChildren<SpriteRenderer>()->colour.a, 0.4f);
    // By now 0.57 seconds have passed and the preview is almost there; 0.1 seconds later it has
    // removed itself.
    engine.seconds(0.52);
    EXPECT_LT((preview->node()->position() - to).length(), 0.2f);
    engine.seconds(0.1);
    EXPECT_FALSE(preview);
}

}
