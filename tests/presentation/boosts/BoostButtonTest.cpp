// The two ways to use a tool, with a real finger on the game as it ships.
#include "presentation/boosts/BoostButton.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "goods/claims/PlayerWallet.h"
#include "tests/presentation/boosts/HammerLevel.h"

namespace game {

namespace {

// Plays a finger that pulls or taps the hammer's button. The tests tell the outcome from three
// things: whether the hammer is active, which cells it hit, and how many are left in the wallet.
class BoostButtonTest : public HammerLevel {
protected:
    BoostButtonTest() {
        button = boosts->buttonMap.at(0).button;
        places = session->grid()->currentSector().allCellPositionList();
        // Cells where the hammer finds no target are dropped, so the first and last of the list
        // are sure to be worth a strike.
        std::erase_if(places, [&](auto& one) { return hammer->getTargetCellPositions(*one).empty(); });
        // Stays empty until the hammer is really used, which tells a strike from mere aiming.
        hammer->usedOn.add({hammer, [this](const CellPositions& targets) { hit = targets; }});
        // With the one the player already has this makes six, so one strike leaves five and a tool
        // put back leaves six.
        PlayerWallet::add("boostHammer", 5);
    }

    Vec2 on(const CellPosition& position) { return InputScript::locate(*position.node()); }
    Vec2 on(const Ref<SceneNode>& node) { return InputScript::locate(*node); }
    void drag(Vec2 point) {
        hand.drag(point);
        game.frames(2);
    }
    // Returns with the finger still down beside the board; the caller has to release or cancel it.
    void pull() {
        hand.press(on(button));
        game.frames(2);
        drag(beside);
        EXPECT_TRUE(hammer->isActive());
    }
    void tapButton() {
        hand.tap(on(button));
        game.frames(3);
    }

    InputScript& hand = Input::simulate();
    const Vec2 beside{40, 690}; // the board
    Ref<SceneNode> button;
    CellPositions places, hit;
};

}

TEST_F(BoostButtonTest, itIsPulledOntoTheBoardAndWhatItWouldHitFollowsTheFinger) {
    int moves = session->currentInGameResources().at(0)->amount();
    pull();
    EXPECT_TRUE(hammer->helpTargets().empty());
    for (auto& place : {places.front(), places.back()}) {
        drag(on(*place));
        EXPECT_EQ(hammer->helpTargets(), CellPositions{place});
    }
    hand.release();
    game.seconds(2);
    EXPECT_EQ(hit, CellPositions{places.back()});
    EXPECT_EQ(PlayerWallet::of("boostHammer")->value(), 5);
    EXPECT_EQ(session->currentInGameResources().at(0)->amount(), moves) << "it costs no move";
}

TEST_F(BoostButtonTest, oneThatWasTappedStaysInHandUntilItIsPutAway) {
    const std::pair<const char*, std::function<void()>> ways[]{{"the button again", [&] { tapButton(); }},
                                                               {"Escape", [&] { hand.key(Key::Back); }}};
    for (auto& [name, putAway] : ways) {
        SCOPED_TRACE(name);
        tapButton();
        // The press starts on a cell that could be hit and slides off before release, so it must
        // neither strike nor put the tool away.
        hand.press(on(*places.front()));
        game.frames(2);
        drag(beside);
        hand.release();
        game.frames(3);
        EXPECT_TRUE(hammer->isActive()) << "let go beside the board";
        putAway();
        game.frames(3);
        EXPECT_FALSE(hammer->isActive());
    }
    tapButton();
    hand.tap(on(*places.front()));
    game.seconds(2);
    EXPECT_EQ(hit, CellPositions{places.front()});
    EXPECT_EQ(PlayerWallet::of("boostHammer")->value(), 5);
}

TEST_F(BoostButtonTest, aPulledOneReturnsFromBesideTheBoardAndWhenTheTouchIsLost) {
    for (bool isLost : {false, true}) {
        SCOPED_TRACE(isLost);
        pull();
        drag(on(*places.front()));
        if (isLost) {
            // The touch is lost above a cell that could be hit, so a cancel taken for a release
            // would show up as a strike.
            Input::add({.kind = InputEvent::Kind::Cancel});
        } else {
            drag(beside);
            hand.release();
        }
        game.frames(3);
        EXPECT_FALSE(hammer->isActive());
    }
    game.seconds(1);
    EXPECT_TRUE(hit.empty());
    EXPECT_EQ(PlayerWallet::of("boostHammer")->value(), 6);
    EXPECT_TRUE(session->isUserInterventionAwaiting());
}

}
