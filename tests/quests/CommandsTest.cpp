/*
 * Runs the commands of dialogue sequences on a test island and checks what they leave in tiles,
 * characters, quests, camera and blackout. Most tests hand a sequence to the fixture's play, which
 * drives game time until the commands are done, and then read the result through stateOf, QuestLog
 * or a search of the scene. Tests that must look at a sequence halfway start it with
 * DialogueManager::playSequence and step the time themselves. Where a check could hold without the
 * command, an assertion before it often shows that things were different.
 */
#include "data/userdata/DelayedChanges.h"
#include "dialogue/barks/TextBlobs.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/device/Device.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "goods/views/FlyingRewardDestination.h"
#include "level/session/IGameSceneLoader.h"
#include "lobby/camera/CameraController.h"
#include "lobby/fog/FogOfWarManager.h"
#include "lobby/light/FXController.h"
#include "quests/commands/CircleBlackOutController.h"
#include "quests/commands/PopupCommands.h"
#include "quests/spare/CameraDescrTest.h"
#include "tests/lobby/IslandTest.h"
#include "ui/popups/IPopupManager.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class CommandsTest : public IslandTest {
protected:
    // Until it has ended, at most so long.
    void play(const std::string& sequence, double seconds = 10) {
        // An empty sequencer counts as one that has ended, both in the loop and in the check after
        // it. With the usual 10 seconds and steps of 0.1 there are about a hundred steps before
        // the sequence counts as stuck.
        auto sequencer = DialogueManager::playSequence(sequence);
        for (double time = 0; time < seconds && sequencer && !sequencer->areCurrentEntryCommandsDone();
             time += 0.1)
            game->seconds(0.1);
        EXPECT_TRUE(!sequencer || sequencer->areCurrentEntryCommandsDone()) << sequence;
        // Gives what the commands have set going time to settle before the caller looks, so even
        // an empty sequence costs 1.2 seconds of game time.
        game->seconds(1.2);
    }
};

}

TEST_F(CommandsTest, changeThingsAndPeople) {
    // The state has to be remembered before the tile changes; the other way round restored itself
    // would be remembered and applied again.
    play("RememberState(bench); SetTile(bench,restored)");
    EXPECT_EQ(stateOf("bench"), "restored");
    play("ApplyRememberedState(bench)");
    EXPECT_NE(stateOf("bench"), "restored");

    auto isThere = [](const char* name) {
        return field()->getIsoFieldObjectByName(name).as<IsoAlive>()->isCharacterEnabled();
    };
    ASSERT_TRUE(isThere("captain") && isThere("ilka"));
    auto stateOfIlka = [] {
        return field()->getIsoFieldObjectByName("ilka").as<IsoAlive>()->getCurrentState();
    };
    StateSave before = stateOfIlka();
    // A position of zero would make the comparison after loading worthless, as a state that was
    // lost could equal it too.
    ASSERT_NE(before.position, Vec3());
    play("SaveCharactersExcept(captain); DisableCharactersExcept(captain)");
    EXPECT_TRUE(isThere("captain"));
    EXPECT_FALSE(isThere("ilka"));
    // Comes puts her at the pier first, so the old position can't be there merely because she
    // never moved.
    play("Comes(ilka,pier); LoadCharactersExcept(captain)");
    EXPECT_TRUE(isThere("ilka"));
    EXPECT_EQ(stateOfIlka().position, before.position);
    EXPECT_NEAR(stateOfIlka().rotation.y, before.rotation.y, 0.01f);
    EXPECT_EQ(stateOfIlka().size, before.size);
    play("Leaves(captain)");
    EXPECT_FALSE(isThere("captain"));
    play("Comes(captain)");
    EXPECT_TRUE(isThere("captain"));
    auto captain = field()->getIsoFieldObjectByName("captain");
    Vec2 bench = field()->getIsoFieldObjectByName("bench")->isoPosition();
    // He has to start farther than 2 away, or the check after Comes would hold without a step.
    ASSERT_GT(captain->isoDistanceTo(bench), 2);
    play("Comes(captain,bench)");
    EXPECT_LE(captain->isoDistanceTo(bench), 2);
}

TEST_F(CommandsTest, aMessageOfTheStoryCanBeRead) {
    play("SetVariable(Alert,Ahoy); ShowAlert(30)");
    game->seconds(1);
    auto labels = Scenes::findAll<Label>();
    auto message = std::ranges::find(labels, "Ahoy", [](auto& label) { return label->text; });
    ASSERT_NE(message, labels.end());
    // A label can be opaque and still be invisible under a faded group, so the alphas of all
    // canvas groups above it are multiplied in. One group at 0.5 turns 1 into 0.5, which fails the
    // check.
    float alpha = (*message)->colour.a;
    for (auto node = (*message)->node(); node; node = node->parent())
        if (auto group = node->get<CanvasGroup>()) alpha *= group->alpha;
    EXPECT_GT(alpha, 0.9f);
}

TEST_F(CommandsTest, aToldNightLastsOverTheNextStart) {
    play("Night()");
    EXPECT_FALSE(S::di<IDayTime>()->isDay());
    // After a new start the night can't come from the running scene, but has to be found in what
    // was stored.
    start();
    EXPECT_FALSE(S::di<IDayTime>()->isDay());
    play("SwitchDayTime(0,0.5)");
    EXPECT_TRUE(S::di<IDayTime>()->isDay());
}

TEST_F(CommandsTest, theFirstDayOfTheStoryIsNoNight) {
    // The same clock gives night at the second enter below, so the day in the first check is due
    // to the story and not to the hour.
    Device::facts().utcOffset = std::chrono::hours(9); // after noon
    enter();
    game->seconds(10);
    EXPECT_TRUE(S::di<IDayTime>()->isDay());
    QuestLog::setQuestState("letter_box", QuestState::Active); // of the second one
    enter();
    EXPECT_FALSE(S::di<IDayTime>()->isDay()) << "nothing was told of it";
}

TEST_F(CommandsTest, theNameOfADayGoesWithItsScene) {
    DialogueManager::startConversation("busy_harbour");
    for (int i = 0; i < 100 && !Scenes::find<NewDayBlob>(); i++) game->seconds(0.1);
    ASSERT_TRUE(Scenes::find<NewDayBlob>());
    auto scenes = D::i<IGameSceneLoader>();
    // The blob is still up when the next scene is ordered, since the loop above ends as soon as it
    // is found.
    scenes->loadLevel(scenes->nextLevel());
    game->seconds(4);
    EXPECT_FALSE(Scenes::find<NewDayBlob>());
}

TEST_F(CommandsTest, whoSkipsTheEndOfADayGetsNoPictureOfAFogThatWentMeanwhile) {
    auto fog = S::di<FogOfWarManager>()->findUnique("fog_office");
    ASSERT_TRUE(fog->node()->isActive());
    DialogueManager::startConversation("small_feet");
    // Goes on by two frames at a time, so that the popup is caught right after it appears. The fog
    // then has next to no time left to fade and must be gone at once.
    for (int i = 0; i < 100 && !Scenes::find<SequencerCommandLocationFinishPopup>(); i++) {
        if (auto view = DialogueManager::conversationView()) view->skip();
        game->frames(2);
    }
    ASSERT_TRUE(Scenes::find<SequencerCommandLocationFinishPopup>());
    game->frames(2);
    EXPECT_FALSE(fog->node()->isActive());
}

TEST_F(CommandsTest, endQuests) {
    ASSERT_NE(QuestLog::getQuestState("pier_plank"), QuestState::Abandoned);
    play("AbandonQuest(pier_plank)");
    EXPECT_EQ(QuestLog::getQuestState("pier_plank"), QuestState::Abandoned);
}

TEST_F(CommandsTest, aLookThatWasOnlyShownIsNotSaved) {
    std::string before = stateOf("bench");
    // With true as third argument the look is shown but not stored, so currentState leads back to
    // the old one.
    play("SetTile(bench,restored,true)");
    EXPECT_EQ(stateOf("bench"), "restored");
    play("SetTile(bench,currentState)");
    EXPECT_EQ(stateOf("bench"), before);
    // While this lock is held, changes wait in DelayedChanges, as during a talk. currentState has
    // to take the waiting change into account, or it would put the old look back.
    Lock talk = D::i<DelayedChanges>()->lock();
    play("SetTile(bench,restored); SetTile(bench,currentState)");
    EXPECT_EQ(stateOf("bench"), "restored") << "what a talk has changed counts before it is saved";
}

TEST_F(CommandsTest, moveTheCameraAlongAWayThatSomebodyHasLaid) {
    auto ways = SceneNode::create("Ways")->add<CameraDescrTest>();
    ways->relativeTransform = SceneNode::create("Target");
    for (Vec3 place : {Vec3(0, 0, 0), Vec3(1, 0, 0), Vec3(1, 1, 0), Vec3(2, 1, 0)}) {
        ways->points.push_back(SceneNode::create("Point"));
        ways->points.back()->setPosition(place);
    }
    ways->time = 1;
    ways->save("arrival");
    auto copy = SceneNode::create("Copy")->add<CameraDescrTest>();
    copy->load("arrival");
    EXPECT_EQ(copy->points.size(), 4u);
    EXPECT_EQ(copy->time, 1);
    play("CameraMove(arrival,pier)");
    // The points are laid relative to a target at the origin and are moved to the pier, so the way
    // ends at the pier plus its last point. With the pier at (10, 5) that is (12, 6).
    Vec3 end = field()->getIsoFieldObjectByName("pier")->node()->position() + Vec3(2, 1, 0);
    Vec3 view = S::di<CameraController>()->playerCamera()->node()->position();
    EXPECT_LT(distance(view.xy(), end.xy()), 0.1f);
}

// The game ends in the middle of it, right after the talk in which it was ordered.
TEST_F(CommandsTest, aGroupThatGoesUpOneAfterTheOtherIsWholeAfterTheNextStart) {
    Lock talk = D::i<DelayedChanges>()->lock();
    // play would wait until the whole group stands; here the game has to end while path_light_6 is
    // still missing.
    DialogueManager::playSequence("BuildObject(path_lights,restored)");
    game->seconds(0.3);
    EXPECT_EQ(stateOf("path_light_6"), "missing");
    // The order is stored only once the lock is gone, so the release and two frames for it come
    // before the new start.
    talk.release();
    game->frames(2);
    start();
    for (auto light : {"path_light_1", "path_light_2", "path_light_6"}) EXPECT_EQ(stateOf(light), "restored");
}

TEST_F(CommandsTest, theScreenOpensAgainAfterACircle) {
    // Tells whether there is one, not how many: two controllers would give 1 as well.
    auto circles = [] { return Scenes::find<CircleBlackOutController>() ? 1 : 0; };
    play("CircleBlackOut(true,tower)");
    EXPECT_EQ(circles(), 1);
    play("CircleBlackOut(false,pier)");
    EXPECT_EQ(circles(), 0);
    // Nothing is dark any more at this point, so these commands have nothing to open. play checks
    // just that they come to an end.
    play("CircleBlackOut(false); RectangleBlackOut(FullCycle); RectangleBlackOut(sideways)");
}

TEST_F(CommandsTest, theScreenGoesDarkOnceWhatWasEarnedIsCounted) {
    auto sign = SceneNode::create("Sign")->add<FlyingRewardDestination>();
    // As long as this lock is held, the sign expects a reward that is still flying, and the
    // blackout waits for it.
    Lock flight = sign->expecting.lock();
    DialogueManager::playSequence("CircleBlackOut(true)");
    game->seconds(1);
    EXPECT_FALSE(Scenes::find<CircleBlackOutController>()) << "the sign would stand in the dark";
    flight.release();
    game->seconds(0.2);
    EXPECT_TRUE(Scenes::find<CircleBlackOutController>());
}

TEST_F(CommandsTest, whatFollowsAPopupWaitsForIt) {
    // Done is sent when the popup command is over, and SetTile starts on that message. The tile
    // therefore tells whether the command really lasted until the popup was closed.
    auto sequencer = DialogueManager::playSequence(
        "ShowPopup(SettingsPopup/changeLanguage)->Message(Done); SetTile(bench,restored)@Done");
    auto popups = D::i<IPopupManager>();
    game->seconds(2);
    ASSERT_TRUE(popups->activePopup());
    EXPECT_NE(stateOf("bench"), "restored");
    popups->closePopup(popups->activePopup());
    game->seconds(2);
    EXPECT_EQ(stateOf("bench"), "restored");
}

// Whatever is missing, and whenever it is hurried: no command is left, and the camera is the player's.
TEST_F(CommandsTest, endWhateverIsMissing) {
    // Commands that this loop gives nothing to end on, listed without the prefix of their type.
    static const std::set<std::string> waitsForMore{
        "StartInGame",  "WaitForMessage", "WaitForVisibility", "TextInput", "ShowLobbyScreenplayButton",
        "ImageSelectUI"};
    // 0 hurries before the first step, 2 after 0.2 seconds, and 1000 not at all, because the loop
    // below ends at 100.
    for (int hurryAt : {0, 2, 1000}) {
        for (const Type* type : Type::of<SequencerCommand>().subtypes()) {
            if (!type->canMake()) continue;
            // A sequence names a command without the prefix, so SequencerCommandSetTile would
            // become SetTile.
            std::string name = type->name().substr(std::string_view("SequencerCommand").size());
            if (waitsForMore.contains(name)) continue;
            // One sequence calls the command four times: without arguments, with names nobody has,
            // with real objects and a short time, and with a malformed number.
            std::string all;
            for (auto arguments : {"()", "(nobody,nobody,nobody)", "(pier,captain,0.1)", "(1%,pier)"})
                all += name + arguments + "; ";
            auto sequencer = DialogueManager::playSequence(all);
            for (int time = 0; time < 100 && sequencer && !sequencer->areCurrentEntryCommandsDone(); ++time) {
                if (time == hurryAt) sequencer->forceComplete();
                // A command that waits for its popup would otherwise hold the sequence until the
                // loop gives up.
                if (auto popup = D::i<IPopupManager>()->activePopup())
                    D::i<IPopupManager>()->closePopup(popup);
                game->seconds(0.1);
            }
            EXPECT_TRUE(!sequencer || sequencer->areCurrentEntryCommandsDone()) << name << " at " << hurryAt;
            // Nothing of this command may run on into the turn of the next one.
            if (sequencer) sequencer->close();
        }
        game->seconds(3);
        EXPECT_TRUE(S::di<CameraController>()->isUseCamera());
        EXPECT_FALSE(Scenes::find<CircleBlackOutController>());
    }
    // Calls with unknown names may well have reported errors; what they say isn't judged here.
    errors.clear();
}

}
