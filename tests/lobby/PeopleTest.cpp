/*
 * Gives the island's people orders and checks that they arrive, report the end of each order once,
 * show one body at a time and are found as they were after a new start. Orders go straight to an
 * IsoAlive, or through a tap on the field; game time then has to pass, unless the order is one
 * that must end at once. start() brings the island up again from what was saved, so people are
 * looked up anew after it.
 */
#include "data/entities/Player.h"
#include "engine/draw/IsoWorld.h"
#include "engine/motion/Skeletal.h"
#include "lobby/light/FXController.h"
#include "tests/lobby/IslandTest.h"
#include "tests/support/QuietStory.h"
#include "ui/sound/AudioManager.h"

namespace game {

class PeopleTest : public IslandTest {
protected:
    static Ref<IsoAlive> person(const std::string& name) {
        return field()->getIsoFieldObjectByName(name).as<IsoAlive>();
    }
    // Half a tile is added so that the tap hits the middle and not a corner, where rounding could
    // choose a neighbour: tile 8, 5 is tapped at 8.5, 5.5.
    static void tap(TileLight tile) {
        field()->clickTileOrNothing(
            Scenes::find<IsoWorld>()->toScreen({float(tile.x) + 0.5f, float(tile.y) + 0.5f, 0}));
    }
};

TEST_F(PeopleTest, theCaptainGoesWhereThePlayerTapsAndIsThereAtTheNextStart) {
    life.release();
    game->seconds(3); // nobody is disturbed at once
    tap({8, 5});
    game->seconds(1);
    // After one second he must still be on his way, which shows that he walks and isn't simply put
    // there.
    EXPECT_FALSE(person("captain")->getTile() == (TileLight{8, 5}));
    game->seconds(9);
    EXPECT_TRUE(person("captain")->getTile() == (TileLight{8, 5}));
    EXPECT_NEAR(person("captain")->heading(), 180, 0.1);
    start();
    EXPECT_TRUE(person("captain")->getTile() == (TileLight{8, 5}));
    // The message is evaluated only when the check fails, so errors[0] is never read from an empty
    // list.
    EXPECT_TRUE(errors.empty()) << errors[0];
}

TEST_F(PeopleTest, stepsSoundLikeTheGround) {
    person("captain")->doActionMove(6, 13, "", 0, 180); // from the beach to the meadow
    game->seconds(5);
    auto& played = AudioManager::instance()->soundController().getShortNameToSound();
    EXPECT_TRUE(played.contains("step_sand"));
    EXPECT_TRUE(played.contains("step_grass"));
}

// Whatever comes between: a report too few and a conversation stands for ever, one too many and the next action is cut short.
TEST_F(PeopleTest, eachActionEndsOnce) {
    auto captain = person("captain");
    auto ilka = person("ilka"), nora = person("nora");
    int ends = 0;
    // Counts the reports during one action. The listener is added before act runs, because some
    // actions end inside the call itself, and it is removed afterwards so that the next count
    // starts with a single listener.
    auto count = [&](const Ref<IsoAlive>& who, auto act, double seconds = 8) {
        ends = 0;
        Action<Ref<IsoFieldObject>> onEnd = [&] { ends++; };
        who->actionComplete.add(onEnd);
        act(*who);
        game->seconds(seconds);
        who->actionComplete.remove(onEnd);
        return ends;
    };
    EXPECT_EQ(count(captain, [](IsoAlive& who) { who.doActionAnimate("wave"); }), 1);
    // Sitting has no end of its own, but the action has: it is over once the captain sits. He
    // stays seated, and the cancel in the next check needs him so.
    EXPECT_EQ(count(captain, [](IsoAlive& who) { who.doActionAnimate("sit_down"); }), 1) << "sits for good";
    EXPECT_EQ(count(captain, [](IsoAlive& who) { who.doActionCancel(); }), 1) << "gets up";
    // The time is this short because an animation that doesn't exist must be reported at once and
    // not after a usual length.
    EXPECT_EQ(count(
                  captain, [](IsoAlive& who) { who.doActionAnimate("fly"); }, 0.1),
              1)
        << "nobody can";
    EXPECT_EQ(count(
                  captain, [](IsoAlive& who) { who.doActionMove(8, 5, "", 0, 180); }, 12),
              1);
    // The walk before has brought him to this very tile with this heading, so there is neither a
    // way nor a turn left, and the end must be reported all the same.
    EXPECT_EQ(count(captain, [](IsoAlive& who) { who.doActionMove(8, 5, "", 0, 180); }), 1) << "is there";
    EXPECT_EQ(count(
                  captain, [](IsoAlive& who) { who.doActionMove(7, 5, "", 0, NAN); }, 12),
              1)
        << "without a heading";
    // NAN asks for no heading. Here he already stands on the tile too, so nothing at all is left
    // to do, and still one report is due.
    EXPECT_EQ(count(captain, [](IsoAlive& who) { who.doActionMove(7, 5, "", 0, NAN); }), 1);
    EXPECT_TRUE(captain->getTile() == (TileLight{7, 5}));
    EXPECT_EQ(count(captain, [](IsoAlive& who) { who.rotateWithAnim(90); }), 1);
    EXPECT_EQ(count(captain, [](IsoAlive& who) { who.doCrossFade("wave", 0.1f, true); }), 1);
    EXPECT_EQ(count(captain, [](IsoAlive& who) { who.doWait(1); }), 1);
    EXPECT_EQ(count(captain, [](IsoAlive& who) { who.playOneShotRig("captain_fisher"); }), 1);
    EXPECT_EQ(count(captain, [](IsoAlive& who) { who.stopOneShotRig({}); }), 1);
    // A rig that can't be found must not leave the waiting side without its report.
    EXPECT_EQ(count(captain, [](IsoAlive& who) { who.playOneShotRig("nothing"); }), 1) << "no such rig";
    // A walk of several seconds has to end within 0.1 s when it is hurried, and the check after it
    // shows that he was put at the goal rather than stopped on the way.
    EXPECT_EQ(count(
                  captain,
                  [](IsoAlive& who) {
                      who.doActionMove(5, 11, "", 0, 180);
                      who.forceCompleteActions();
                      who.stopForceCompletion();
                  },
                  0.1),
              1)
        << "hurried";
    EXPECT_TRUE(captain->getTile() == (TileLight{5, 11}));
    // Two actions are started but one end is expected: the wave that is replaced must not report
    // for itself, or the listener would take it for the end of the nod.
    EXPECT_EQ(count(captain,
                    [](IsoAlive& who) {
                        who.doActionAnimate("wave");
                        who.doActionAnimate("nod");
                    }),
              1)
        << "the second takes the place of the first";
    // Unlike doActionCancel above, which reports one end, hardCancel drops the action without any
    // report.
    EXPECT_EQ(count(captain,
                    [](IsoAlive& who) {
                        who.doActionAnimate("wave");
                        who.hardCancel();
                    }),
              0)
        << "nobody waits any more";
    // After 0.3 s she is in the middle of the wave. A node that is switched off gets no more
    // updates to finish it, so the report has to come from the switching off. She stays off, and
    // nothing below needs her.
    EXPECT_EQ(count(ilka,
                    [this](IsoAlive& who) {
                        who.doActionAnimate("wave");
                        game->seconds(0.3);
                        who.node()->setActive(false);
                    }),
              1)
        << "switched off";
    EXPECT_EQ(count(nora, [](IsoAlive& who) { who.doActionAnimate("wave"); }), 1) << "isn't there";

    int gone = 0;
    // Nora isn't there to begin with, and her callback has to come just like the captain's.
    nora->disableCharacter([&] { gone++; });
    captain->disableCharacter([&] { gone++; });
    game->seconds(1);
    EXPECT_EQ(gone, 2);
}

// Breaks off a change of rig after 1 to 19 frames, so that the cancel falls into different moments
// of the change, and expects the captain's own rig back each time.
TEST_F(PeopleTest, whoeverIsDisturbedAtAnyMomentHasTheirOwnBodyAgain) {
    auto captain = person("captain");
    auto own = captain->currentAnimRig();
    int changes = 0;
    for (int wait = 1; wait < 20; wait++) {
        captain->playOneShotRig("captain_fisher");
        game->frames(wait);
        // Counts the rounds in which the other rig had really taken over. Without one such round
        // the checks in the loop would hold even if playOneShotRig did nothing.
        if (captain->currentAnimRig() != own) changes++;
        captain->hardCancel();
        game->frames(5);
        // Being the current rig isn't enough: it could still be switched off from the change, and
        // nobody would be seen.
        EXPECT_TRUE(captain->currentAnimRig() == own && own->isActive());
    }
    EXPECT_GT(changes, 0);
    EXPECT_TRUE(errors.empty()) << errors[0];
}

TEST_F(PeopleTest, sequencesRunToTheirEndOrSayWhyNot) {
    auto captain = person("captain");
    std::string told;
    // Makes a callback that writes its word into told. The text is captured by value because the
    // parameter is gone when tell returns, while told is captured by reference and has to outlive
    // the sequence.
    auto tell = [&](std::string text) {
        return IsoAlive::OnSequence([&told, text](Ref<IsoAlive> who, IsoActionSequence) {
            told += text + (who ? " " : " without anybody ");
        });
    };
    IsoActionSequence sequence{.performerName = "captain",
                               .actions = {{.actionType = IsoActionType::Animate, .trigger = "nod"},
                                           {.actionType = IsoActionType(7)},
                                           {.actionType = IsoActionType::Wait, .waitingTime = 0.5f}}};
    captain->doActionSequence(sequence, tell("starts"), tell("ends"));
    // The pause comes before any frame has passed, so the start is told, but even three seconds
    // bring no end. After the resume, one second is enough for the nod and the wait of 0.5 s.
    captain->pauseActionRunner();
    game->seconds(3);
    EXPECT_EQ(told, "starts ");
    captain->resumeActionRunner();
    game->seconds(1);
    EXPECT_EQ(told, "starts ends ");
    told.clear();
    // Neither of them can play a sequence written for the captain. Only the end is told, with an
    // empty person, and it comes within the call, as no time passes before the check.
    person("ilka")->doActionSequence(sequence, tell("starts"), tell("ends"));
    person("nora")->doActionSequence(sequence, tell("starts"), tell("ends"));
    EXPECT_EQ(told, "ends without anybody ends without anybody ");
}

// The player skips a talk: it ends now, also when they have to get up first, or to go somewhere before they sit down.
TEST_F(PeopleTest, whoIsHurriedIsDoneWithAllOfIt) {
    auto captain = person("captain");
    // He sits before the sequence begins, so its first step, the walk, needs him to get up first.
    captain->doActionAnimate("sit_down");
    game->seconds(8);
    int ends = 0;
    captain->doActionSequence(
        {.performerName = "captain",
         .actions = {{.actionType = IsoActionType::Move, .x = 5, .y = 11, .direction = 180},
                     {.actionType = IsoActionType::Animate, .trigger = "wave"},
                     {.actionType = IsoActionType::Wait, .waitingTime = 5},
                     {.actionType = IsoActionType::Animate, .trigger = "sit_down"}}},
        {}, [&](Ref<IsoAlive>, IsoActionSequence) { ends++; });
    game->frames(1);
    EXPECT_EQ(ends, 0);
    // The whole sequence has to end inside this call: no frame passes before ends is checked.
    captain->forceCompleteActions();
    captain->stopForceCompletion();
    EXPECT_EQ(ends, 1);
    // Watches him for eight seconds more, since a walk or wave left over from the skipped steps
    // would show only later, by moving him off the tile or by a second report.
    for (int i = 0; i < 8; i++) {
        EXPECT_TRUE(captain->getTile() == (TileLight{5, 11})) << "after " << i << " s";
        game->seconds(1);
    }
    EXPECT_EQ(ends, 1);
    // Skipped steps still leave their result: the last one was to sit down, so he sits.
    EXPECT_TRUE(captain->currentAnimRig()->animator->state().is("sit"));
}

// No frame without the person, none with two of them, and no view comes back for a moment.
TEST_F(PeopleTest, aTurnAndAChangeOfRigsShowOnePersonInEachFrame) {
    auto captain = person("captain");
    // Describes what the eye would see: the skins of the rigs that have a size, then the side,
    // which is the sign of the container's x scale. No visible rig gives just " left", and two
    // give both skins in a row, so either fault spoils the comparison.
    auto seen = [&] {
        std::string views;
        for (auto& skeleton : captain->rigContainer->allInChildren<Skeletal>()) {
            auto rig = dynamic_cast<Scriptlet&>(*skeleton).node();
            // A rig is either hidden by a zero scale or shown in full size; anything between would
            // be a half-grown person.
            EXPECT_TRUE(rig->localScale() == Vec3() || rig->localScale() == Vec3(1, 1, 1));
            if (rig->localScale() != Vec3()) views += skeleton->skin();
        }
        float side = captain->rigContainer->localScale().x;
        EXPECT_EQ(std::abs(side), 1);
        return views + (side < 0 ? " left" : " right");
    };
    std::vector<std::string> views;
    for (float angle = 0; angle < 360; angle += 3) {
        // The angles run -4, 7, 2, 13, 8, 19 and so on, forward by 11 and back by 5, so each
        // border between two views is approached unsteadily.
        captain->rotatableBody->setLocalEuler({0, angle + (int(angle) % 2 ? 4.f : -4.f), 0}); // it trembles
        game->frames(1);
        // Only changes are kept. A view that came back for one frame at a border would add two
        // entries and break the list below, which has each of the six views in turn and then the
        // first again.
        if (views.empty() || views.back() != seen()) views.push_back(seen());
    }
    EXPECT_EQ(views, (std::vector<std::string>{"back left", "back right", "side right", "front right",
                                               "front left", "side left", "back left"}));
    // Asks the current rig anew on each call, because the rig changes between the calls.
    auto holds = [&] {
        auto thing = captain->currentAnimRig()->node()->get<Skeletal>()->bone("near_thing")->get<Bone>();
        return thing->shows;
    };
    captain->rotatableBody->setLocalEuler({0, 225, 0});
    captain->playOneShotRig("captain_fisher");
    // The view has to stay the same in each frame of the change: the new rig must take over the
    // direction, and the old one must go in the same frame as the new one appears.
    for (int i = 0; i < 60; i++) {
        game->frames(1);
        EXPECT_EQ(seen(), "front left");
    }
    // Both rigs look alike to seen(), so the rod is what proves that the fisher's rig has come,
    // and its absence below that it has gone.
    EXPECT_EQ(holds(), "rod");
    captain->stopOneShotRig({});
    for (int i = 0; i < 60; i++) {
        game->frames(1);
        EXPECT_EQ(seen(), "front left");
    }
    EXPECT_NE(holds(), "rod");
}

TEST_F(PeopleTest, theyStayWhoTheyWere) {
    auto captain = person("captain");
    EXPECT_TRUE(captain->setState("Lantern", -1));
    captain->onConversationStarted();
    // The turn comes before he sits down, so the heading read after the start also shows that
    // sitting didn't change it.
    captain->rotateWithAnim(135);
    game->seconds(1);
    captain->doActionAnimate("sit_down");
    game->seconds(2);
    captain->onConversationEnded();
    game->pause(); // as a phone does before it ends the game
    start();
    captain = person("captain");
    EXPECT_TRUE(captain->hasSavedAnimation().value());
    EXPECT_NEAR(captain->heading(), 135, 0.1);
    EXPECT_TRUE(captain->currentAnimRig()->animator->state().is("sit"));

    store("captain", R"({"pX": 8, "pY": 14, "active": true, "vstate": "Pirate"})"); // in the hut, and unknown
    store("ilka", R"({"pX": 0, "pY": 0, "active": true})");                         // in the water
    start();
    // The stored tile can't be stood on, so he must have been moved to a free one.
    EXPECT_TRUE(field()->tiles().isFree(person("captain")->getTile()));
    EXPECT_EQ(person("captain")->currentAnimRig()->currentState()->stateName, "Idle");
    // Her tile is worked out from her position, so it isn't enough that the field has noted a free
    // tile for her.
    EXPECT_TRUE(field()->tiles().isFree(FieldTiles::tileAt(person("ilka")->isoPosition())));
}

TEST_F(PeopleTest, byNightTheyCarryTheirLanternAgainAfterATalk) {
    auto captain = person("captain");
    auto look = [&] { return captain->currentAnimRig()->currentState()->stateName; };
    S::di<FXController>()->setNight(0);
    game->seconds(1);
    EXPECT_EQ(look(), "Lantern");
    // The cancel may take the lantern out of his hand, but within a second he must hold it again.
    captain->hardCancel(); // as each talk begins
    game->seconds(1);
    EXPECT_EQ(look(), "Lantern");
}

TEST_F(PeopleTest, nobodyStopsWhereSomebodyStands) {
    auto captain = person("captain"), ilka = person("ilka");
    ilka->enableCharacter(8, 5, 180, {});
    captain->doActionMove(8, 5, "", 0, 180);
    game->seconds(10);
    EXPECT_FALSE(captain->getTile() == ilka->getTile());
    // He can't have the tile itself, but he must have come near it and not given up at the start.
    EXPECT_LE(captain->isoDistanceTo(ilka->isoPosition()), 2);
}

// However short the talk was, and whatever comes after it.
TEST_F(PeopleTest, whomATalkSendsSomewhereArrives) {
    auto captain = person("captain");
    // Starts a walk inside a talk that is over after half a second. The last check makes sure that
    // he is still under way; otherwise the checks after each send would prove nothing.
    auto send = [&](TileLight tile) {
        captain->onConversationStarted();
        captain->doActionMove(tile.x, tile.y, "", 0, 180);
        game->seconds(0.5);
        captain->onConversationEnded();
        EXPECT_FALSE(captain->getTile() == tile);
    };
    TileLight shelf{8, 5}, beach{5, 11};
    send(shelf);
    // Stopping all idle activity must not stop this walk, which the talk has ordered.
    S::di<IIdleManager>()->hardStopAllIdleActivity(); // the next talk begins
    game->seconds(9);
    EXPECT_TRUE(captain->getTile() == shelf);

    send(beach);
    enter(); // after a level
    // No time passes after enter(), so he has to stand at the goal already and not walk the rest.
    EXPECT_TRUE(captain->getTile() == beach);
    EXPECT_NEAR(captain->heading(), 180, 0.1);

    send(shelf);
    start();
    EXPECT_TRUE(person("captain")->getTile() == shelf);
}

TEST_F(PeopleTest, whoIsThereFollowsTheStory) {
    // Writes the state of a quest straight into the player's data without playing it. A running
    // talk is broken off first.
    auto finish = [](const std::string& name, QuestState state) {
        breakOffTalk();
        auto quest = D::i<AbstractGEManager>()->getModelManager()->getModel<QuestModel>(name);
        Player::data()->applyUDModifications(quest->questUserData()->createQuestStateModifications(state),
                                             {.mayWait = false});
    };
    auto isPandaThere = [] { return person("panda")->isCharacterEnabled(); };
    EXPECT_FALSE(isPandaThere()) << "asleep under the weeds";
    finish("hut_weeds", QuestState::Abandoned);
    start();
    EXPECT_TRUE(isPandaThere());
    // There is no start() here on purpose: the finished quest must not take her away while the
    // island is shown.
    finish("tower_lamp", QuestState::FinalState);
    EXPECT_TRUE(isPandaThere()) << "nobody vanishes unasked";
    store("panda", R"({"pX": 6, "pY": 13, "active": false})"); // a conversation lets her leave
    start();
    EXPECT_FALSE(isPandaThere()) << "at sea";
    // The record stored above lets her be away, but the next step of the story has to bring her
    // back at the start.
    finish("tower_done", QuestState::Abandoned);
    start();
    EXPECT_TRUE(isPandaThere());
}

}
