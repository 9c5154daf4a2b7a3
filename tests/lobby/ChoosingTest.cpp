/*
 * Plays the choosing of looks and the moving of things on a test island by simulated touches and
 * keys. A test brings a thing into some state, opens the panel or starts a move, lets game time
 * pass and then checks the look, the gold, the camera or the people. Input takes effect only as
 * frames run, so each touch is followed by some. Things begin as ruins, so tests that need looks
 * to swap or a thing to carry change its state first. Some tests call start() at the end, to see
 * that the result was saved.
 */
#include "tests/lobby/IslandTest.h"

#include "core/ports/ILobbyCycleController.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/draw/Camera.h"
#include "engine/draw/IsoWorld.h"
#include "lobby/camera/CameraController.h"
#include "lobby/life/IsoIdleManager.h"
#include "lobby/objects/IsoSpots.h"
#include "lobby/objects/ObjectClicker.h"
#include "lobby/select/ImageSelectUI.h"
#include "lobby/select/IsoMovableObject.h"
#include "lobby/select/MoveButtons.h"
#include "lobby/select/SelectUIChangeTutorial.h"
#include "lobby/start/IsoLobbyStartScenario.h"
#include "ui/popups/PopupManager.h"

namespace game {

// Counts how often the panel calls back instead of noting that it did, so a second call is caught
// as well as a missing one.
class ChoosingTest : public IslandTest {
protected:
    int closed = 0;

    static Ref<ImageSelectUI> panel() { return S::di<ImageSelectUI>(); }
    void open(int flags) {
        panel()->show("hut", flags, [this] { closed++; });
        game->seconds(1);
    }
    void touch(const Ref<SceneNode>& node) {
        Input::simulate().tap(node);
        game->seconds(1);
    }
    // Goes from the island's coordinates to the picture and through the main camera to the screen.
    // The result holds just for the camera as it stands now, so work it out right before the
    // touch.
    static Vec2 onScreen(Vec3 iso) {
        return Camera::main()->worldToScreen(S::di<IsoWorld>()->toScreen(iso)).xy();
    }
};

TEST_F(ChoosingTest, theStoryBuildsTheChosenLookOnceAndForFree) {
    using Flags = ImageSelectionFlags;
    int before = gold();
    open(Flags::isSequence | Flags::freeSelection | Flags::build);
    ASSERT_EQ(panel()->options().size(), 3u);
    EXPECT_TRUE(panel()->options()[0]->toggle->isOn());
    EXPECT_FALSE(panel()->declineButton->node()->isActive());
    touch(panel()->options()[1]->node());
    EXPECT_EQ(thing("hut")->previewState()->name, "sea");
    // Two taps two frames apart, the second while the panel is still closing. It must not confirm
    // again: the callback comes once and no gold is taken.
    Input::simulate().tap(panel()->acceptButton->node());
    game->frames(2);
    Input::simulate().tap(panel()->acceptButton->node());
    game->seconds(2);
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(panel()->isActive());
    EXPECT_EQ(gold(), before);
    ASSERT_TRUE(thing("hut")->isBuilding());
    EXPECT_EQ(stateOf("hut"), "ruined");
    // While the building goes on, the saved state is still "ruined". A look that is loaded has to
    // be hidden or fully transparent, or it would be drawn together with the building site.
    for (StateOfISO& state : thing("hut")->stateList())
        EXPECT_FALSE(state.isLoaded() && state.view->node()->isActiveInTree() && state.view->getColor().a > 0)
            << state.name << " shines through the building site";
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(ChoosingTest, theViewGoesBackAfterAQuickChoice) {
    auto camera = S::di<CameraController>();
    float before = camera->targetOrCurrentZoomPercent();
    field()->changeIsoStaticObjectState("hut", "warm");
    // Not open(), which waits a second: here the taps have to begin while the camera is still on
    // its way to the hut.
    panel()->show("hut", ImageSelectionFlags::none, [this] { closed++; });
    // Taps every second frame, for at most 120 frames, until the panel takes one. The zoom from
    // before must come back even if the way there was cut short.
    for (int i = 0; i < 60 && !closed; i++) {
        Input::simulate().tap(panel()->declineButton->node());
        game->frames(2);
    }
    ASSERT_EQ(closed, 1);
    game->seconds(3);
    EXPECT_NEAR(camera->targetOrCurrentZoomPercent(), before, 0.1);
}

TEST_F(ChoosingTest, anotherLookCostsGoldOnce) {
    field()->changeIsoStaticObjectState("hut", "warm");
    // One less than the price of 250. The refusal opens the shop above the panel, and the panel
    // stays for another try.
    D::i<BaseResourcesController>()->setResourceValue("gold", 249);
    open(ImageSelectionFlags::none);
    touch(panel()->options()[1]->node());
    touch(panel()->acceptButton->node());
    EXPECT_TRUE(panel()->isActive()) << "there is too little gold";
    ASSERT_TRUE(PopupManager::instance()->isPopupActive("Shop2/ShopPopup")) << "there is some";
    PopupManager::instance()->closeActivePopup();
    game->seconds(1);
    touch(panel()->declineButton->node());
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(stateOf("hut"), "warm");
    EXPECT_EQ(gold(), 249);

    D::i<BaseResourcesController>()->setResourceValue("gold", 250);
    // The 250 are spent in the first round, leaving 0. Going back to "warm" and then to "sea"
    // again works with no gold at all, so a look once paid for stays free.
    for (auto [option, look] : {std::pair(1, "sea"), {0, "warm"}, {1, "sea"}}) {
        open(ImageSelectionFlags::none);
        touch(panel()->options()[size_t(option)]->node());
        touch(panel()->acceptButton->node());
        EXPECT_FALSE(panel()->isActive());
        EXPECT_EQ(stateOf("hut"), look);
        EXPECT_EQ(gold(), 0);
    }
    start();
    EXPECT_EQ(stateOf("hut"), "sea");
}

TEST_F(ChoosingTest, aLongPressOpensTheChoice) {
    field()->changeIsoStaticObjectState("hut", "warm");
    auto iso = thing("hut")->isoObject();
    // The middle of the hut's volume: its position plus half its size. The press lasts 0.8 seconds
    // without effect and opens the panel by 1.1, before the finger is lifted.
    Input::simulate().press(onScreen(iso->position() + iso->size / 2));
    game->seconds(0.8);
    EXPECT_FALSE(panel()->isActive());
    game->seconds(0.3);
    EXPECT_TRUE(panel()->isActive());
    Input::simulate().release();
    game->seconds(1);
    Input::simulate().tap(onScreen(iso->position() + iso->size / 2));
    game->seconds(1);
    EXPECT_TRUE(panel()->isActive()) << "nothing on the island can be touched meanwhile";
}

TEST_F(ChoosingTest, theFirstLookCanBeConfirmedAsItIs) {
    using Flags = ImageSelectionFlags;
    open(Flags::isSequence | Flags::freeSelection | Flags::build | Flags::showTutorial);
    game->seconds(1);
    // The first look is already switched on, but with the tutorial it can't be accepted until an
    // option has been touched. Touching the chosen one again is enough.
    EXPECT_FALSE(panel()->acceptButton->interactable);
    ASSERT_TRUE(panel()->options()[0]->toggle->isOn());
    touch(panel()->options()[0]->node());
    touch(panel()->acceptButton->node());
    game->seconds(1);
    EXPECT_EQ(closed, 1);
    EXPECT_TRUE(thing("hut")->isBuilding());
}

// Both fields are filled by teach(), so a test has to call it before it uses them.
class LongPressTest : public ChoosingTest {
protected:
    Vec2 hut;
    std::string hint;

    static Ref<SelectUIChangeTutorial> lesson() { return S::di<SelectUIChangeTutorial>(); }
    void teach() {
        field()->changeIsoStaticObjectState("hut", "warm");
        lesson()->startTutorial();
        game->seconds(3);
        // Located after the wait, when the camera has come to rest; an earlier point could miss
        // the hut.
        hut = InputScript::locate(*thing("hut")->focusTransform());
        hint = lesson()->tutorialLabel->text;
    }
    void hold(Vec2 point, double seconds) {
        Input::simulate().press(point);
        game->seconds(seconds);
        Input::simulate().release();
        game->seconds(0.5);
    }
};

TEST_F(LongPressTest, aShortPressIsToldToLastLonger) {
    lesson()->startTutorial();
    game->seconds(3);
    EXPECT_FALSE(lesson()->isWaiting()) << "a ruin has no looks";
    EXPECT_TRUE(lesson()->canBeShown());

    teach();
    ASSERT_TRUE(lesson()->isWaiting());
    // 0.3 seconds are too short: the label changes and the lesson goes on waiting. 1.2 seconds
    // open the panel, and with that the lesson counts as learned.
    hold(hut, 0.3);
    EXPECT_NE(lesson()->tutorialLabel->text, hint);
    EXPECT_TRUE(lesson()->isWaiting());
    hold(hut, 1.2);
    EXPECT_TRUE(panel()->isActive());
    EXPECT_FALSE(lesson()->isWaiting());
    EXPECT_FALSE(lesson()->canBeShown());
}

TEST_F(LongPressTest, itsLessonHoldsNobodyUp) {
    teach();
    ASSERT_TRUE(lesson()->isWaiting());
    EXPECT_TRUE(S::di<CameraController>()->isUseCamera());
    EXPECT_FALSE(S::di<ObjectClicker>()->isLocked());
    hold(hut + Vec2(400, 0), 0.1);
    EXPECT_FALSE(lesson()->isWaiting()) << "any touch takes it away";
    // Teaching again works because being touched away doesn't count as learned.
    teach();
    game->seconds(6);
    EXPECT_FALSE(lesson()->isWaiting()) << "it goes by itself";
}

TEST_F(LongPressTest, isNotTaughtToWhoeverHasDoneIt) {
    field()->changeIsoStaticObjectState("hut", "warm");
    // The same panel opened with the build flag leaves the lesson to be shown; opened without it,
    // as by a long press, it takes the lesson away for good.
    open(ImageSelectionFlags::build);
    touch(panel()->declineButton->node());
    EXPECT_TRUE(lesson()->canBeShown()) << "the story has opened that choice";
    open(ImageSelectionFlags::none);
    EXPECT_FALSE(lesson()->canBeShown());
}

TEST_F(ChoosingTest, theLobbyWaitsAndTheCameraStaysWhileAThingIsChosenOrMoved) {
    auto isBusy = [] { return S::di<ILobbyCycleController>()->isSomethingHappening(); };
    auto press = [&](Key key) {
        Input::simulate().key(key);
        game->seconds(2);
    };
    auto expectHeld = [&] {
        EXPECT_TRUE(isBusy());
        auto camera = S::di<CameraController>();
        Vec2 before = camera->targetOrCurrentPosition();
        // A change of focus is what would send the camera elsewhere. While something is chosen or
        // moved, its target must stay the same.
        S::di<IsoLobbyStartScenario>()->onFocus(false);
        EXPECT_EQ(camera->targetOrCurrentPosition(), before);
    };
    for (auto name : {"tower", "bench"}) {
        field()->changeIsoStaticObjectState(thing(name), 1);
        S::di<CameraController>()->focusOnObject(thing(name)->focusTransform());
    }
    game->seconds(2);
    EXPECT_FALSE(isBusy());

    panel()->show("tower", ImageSelectionFlags::none, {});
    game->seconds(2);
    expectHeld();
    press(Key::Back);
    EXPECT_FALSE(isBusy());

    auto bench = thing("bench").as<IsoMovableObject>();
    Vec3 home = bench->isoObject()->position();
    bench->moveObject();
    game->seconds(1);
    expectHeld();
    // One press of Back ends the move and puts the bench back home. If it also reached the lobby,
    // the question about leaving would keep the lobby busy.
    press(Key::Back);
    EXPECT_FALSE(bench->isMove());
    EXPECT_EQ(bench->isoObject()->position(), home);
    EXPECT_FALSE(isBusy()) << "the same press doesn't ask whether to leave the game";
}

TEST_F(ChoosingTest, peopleEndWhatTheyDoWhileALookIsChosen) {
    auto people = S::di<IsoIdleManager>();
    auto captain = people->mainCharacterPerson();
    life.release();
    captain->doActionMove(8, 5, "", 0, 180);
    game->seconds(1);
    field()->changeIsoStaticObjectState("hut", "warm");
    open(ImageSelectionFlags::none);
    EXPECT_FALSE(people->isActive());
    // The captain is given time to end his walk before his place is noted. Two more seconds then
    // show that he begins nothing new.
    game->seconds(2);
    Vec2 place = captain->isoPosition();
    game->seconds(2);
    EXPECT_EQ(captain->isoPosition(), place);
    touch(panel()->declineButton->node());
    EXPECT_TRUE(people->isActive());
}

TEST_F(ChoosingTest, aMissingThingLeavesNothingLocked) {
    // There is no such thing, yet the callback has to come, or whoever opened the panel would wait
    // forever. The next open shows that nothing stayed blocked.
    panel()->show("palace", 0, [this] { closed++; });
    game->frames(3);
    EXPECT_EQ(closed, 1);
    open(ImageSelectionFlags::none);
    EXPECT_TRUE(panel()->isActive());
}

TEST_F(ChoosingTest, aDecorationCanBePutSomewhereElse) {
    auto bench = thing("bench").as<IsoMovableObject>();
    Vec3 home = bench->isoObject()->position();
    // Drags the bench by a number of tiles. Press and drag end use the same offset on the bench,
    // so it moves by exactly this way. The first press has to last half a second to start a move;
    // once the bench is moving, a few frames will do.
    auto carry = [&](Vec2 way) {
        Vec3 from = bench->isoObject()->position();
        if (!bench->isMove()) {
            Input::simulate().press(onScreen(from + Vec3(0.5f, 1, 0.2f)));
            game->seconds(0.5);
        } else {
            Input::simulate().press(onScreen(from + Vec3(0.5f, 1, 0.2f)));
            game->frames(3);
        }
        Input::simulate().drag(onScreen(from + Vec3(0.5f, 1, 0.2f) + Vec3(way)));
        game->frames(3);
        Input::simulate().release();
        game->frames(3);
    };
    carry({2, 0});
    EXPECT_EQ(bench->isoObject()->position(), home) << "a ruin stays where it is";

    field()->changeIsoStaticObjectState("bench", "restored");
    game->seconds(2);
    carry({1, 0});
    ASSERT_TRUE(bench->isMove());
    touch(S::di<MoveButtons>()->buttonsNo->node());
    EXPECT_EQ(bench->isoObject()->position(), home);
    EXPECT_FALSE(bench->isMove());
    expectTilesAreRight();

    Vec3 table = thing("table")->isoObject()->position();
    // The way from home to the table puts the bench right on it. The yes button is refused there,
    // and the move goes on.
    carry((table - home).xy());
    touch(S::di<MoveButtons>()->buttonsYes->node());
    EXPECT_TRUE(bench->isMove()) << "the table stands there";
    // The bench now stands at the table's place, so the way back plus one tile ends at home + (1,
    // 0), which is free.
    carry((home - table).xy() + Vec2(1, 0));
    touch(S::di<MoveButtons>()->buttonsYes->node());
    EXPECT_FALSE(bench->isMove());
    EXPECT_EQ(bench->isoObject()->position(), home + Vec3(1, 0));
    expectTilesAreRight();
    start();
    EXPECT_EQ(thing("bench")->isoObject()->position(), home + Vec3(1, 0));
    EXPECT_EQ(stateOf("bench"), "restored");
    expectTilesAreRight();
}

TEST_F(ChoosingTest, whoSitsOnAMovedThingGetsUpAndWhoStandsInItsWayStepsAside) {
    field()->changeIsoStaticObjectState("bench", "restored");
    auto bench = thing("bench").as<IsoMovableObject>();
    auto captain = S::di<IsoIdleManager>()->mainCharacterPerson();
    // Needs a free seat on the bench, as the result is dereferenced at once.
    captain->reserveSeat(*IsoSpots::freeSeatAt(*bench, *captain));
    captain->doActionAnimate("sit");
    game->seconds(2);
    ASSERT_TRUE(captain->seat());
    bench->moveObject();
    game->seconds(1.5);
    EXPECT_FALSE(captain->seat());
    EXPECT_EQ(captain->isoObject()->position().z, 0) << "he stands on the ground";
    EXPECT_FALSE(S::di<IsoIdleManager>()->isCharacterBusy("captain"));

    Vec3 place = bench->isoObject()->position() + Vec3(1, 0);
    // Puts the captain on the tile the bench is about to take. Confirming the move has to send him
    // to a free one, or he would stand inside the bench.
    captain->doActionTeleportOnTile(int(place.x), int(place.y), 0);
    bench->isoObject()->setPosition(place);
    bench->onButtonYes();
    ASSERT_FALSE(bench->isMove());
    game->seconds(1);
    EXPECT_TRUE(field()->tiles().isFree(captain->getTile()));
}

TEST_F(ChoosingTest, aDecorationMakesWayForWhatIsBuiltWhereItStands) {
    field()->changeIsoStaticObjectState("bench", "restored");
    auto bench = thing("bench").as<IsoMovableObject>();
    Vec3 perch = thing("perch")->isoObject()->position();
    bench->moveObject();
    // The perch isn't built yet, so the bench may be put on its place. Restoring the perch then
    // has to push the bench away, less than 3 tiles far, and leave the tiles in order.
    bench->isoObject()->setPosition(perch);
    bench->onButtonYes();
    ASSERT_FALSE(bench->isMove());
    field()->changeIsoStaticObjectState("perch", "restored");
    game->frames(2);
    Rect place(bench->isoPosition(), bench->isoObject()->size.xy());
    EXPECT_FALSE(place.contains(perch.xy()));
    EXPECT_LT(distance(bench->isoPosition(), perch.xy()), 3);
    expectTilesAreRight();
}

}
