/*
 * Plays short sequences against a simulated game and checks which commands start, when, and what
 * they leave behind. The parser is tested alone by turning its result back into text. The other
 * tests go through Play, which collects started commands and end reports while the test moves game
 * time on by seconds or frames. Two commands made here, one that throws and one that runs for many
 * frames, stand in for the awkward cases.
 */
#include "dialogue/sequencer/Sequencer.h"

#include "core/registry/SceneManagerExtended.h"
#include "dialogue/sequencer/SequencerCommandParser.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Time.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

// Every command in short: name(arguments) time or message, lines, end message.
std::string parsed(const std::string& sequence) {
    std::string text;
    for (auto& c : SequencerCommandParser::parse(sequence)) {
        text += (text.empty() ? "" : " | ") + std::string(c.required ? "!" : "") + c.commandName + "(" +
                Text::join(c.args, ",") + ")";
        // A message to wait for is printed in place of the time, but it needs a time above 0 as
        // well: a command with a message and time 0 would look like one that starts at once.
        if (c.time > 0) text += "@" + (c.message.empty() ? Text::toText(c.time) : c.message);
        if (c.durationEntries) text += "#" + std::to_string(c.durationEntries);
        if (!c.endMessage.empty()) text += ">" + c.endMessage;
    }
    return text;
}

// The game comes first because members are built in the order of their declaration, and the
// sequencer's node needs a running game.
struct Play {
    TestGame game;
    Ref<Sequencer> sequencer = SceneNode::create("Sequencer")->add<Sequencer>();
    std::string started; // the commands, in their order
    int finished = 0;

    Play() {
        // This event is shared by all sequencers, so the handler is registered with this sequencer
        // as its owner, while the finished handler below sits on the sequencer itself.
        Sequencer::onActiveCommandChanged.add(
            {sequencer, [this](const Ref<SequencerCommand>&, const std::string& text) { started += text; }});
        sequencer->finishedSequenceHandler.add([this] { ++finished; });
    }
    void play(const std::string& sequence) { sequencer->playSequence({}, sequence, false, ""); }
};

}

// Blanks around names and arguments vanish, and @ and # may come in either order. One stray word
// before a command is dropped, as "please", while two lose the whole command, yet "Abandon Quest"
// is joined into one name. Without brackets, the number after @ becomes the argument: "Delay@3#1"
// gives Delay(3).
TEST(SequencerCommandParser, readsWhatWritersWrite) {
    struct {
        const char *sequence, *commands;
    } cases[]{
        {"", ""},
        {" CameraTo( pier , near ) ; None()", "CameraTo(pier,near) | None()"},
        {"required Fade(in, 2)@3", "!Fade(in,2)@3"},
        {"Show(boot)@Open->Message(Done)", "Show(boot)@Open>Done"},
        {"Delay(1)@2#1; Delay(1)#1@2", "Delay(1)@2#1 | Delay(1)@2#1"},
        {"Delay(1,5)", "Delay(1,5)"},
        {"Fade(in)@", "Fade(in)"},
        {"a b Delay(1); please Delay(2)", "Delay(2)"},
        {"Delay@3#1", "Delay(3)"},
        {"Abandon Quest(campfire)", "AbandonQuest(campfire)"},
    };
    for (auto& one : cases) EXPECT_EQ(parsed(one.sequence), one.commands) << one.sequence;
}

// The order of starting follows the time, not the text. The first command starts at 0.5 and lasts
// 0.1, so the sequence ends near 0.6: not yet at 0.4, but surely by 0.7.
TEST(Sequencer, startsCommandsAtTheirTimeAndEndsWithTheLast) {
    Play play;
    play.play("Delay(0.1)@0.5; SetVariable(doll,bought); Delay(0.1)");
    EXPECT_EQ(play.started, "SetVariable(doll,bought)Delay(0.1)");
    play.game.seconds(0.4);
    EXPECT_EQ(play.finished, 0);
    play.game.seconds(0.3);
    EXPECT_GT(play.finished, 0);
    EXPECT_EQ(play.started, "SetVariable(doll,bought)Delay(0.1)Delay(0.1)");
}

TEST(Sequencer, commandsMayOutliveTheirLineAndThenHoldALaterOne) {
    Play play;
    // The #1 lets the line finish although the command runs on for a second.
    play.play("Delay(1)#1");
    play.game.frames(2);
    // Reading the count also sets it back to 0, so that the checks below see the second sequence
    // alone. That one is empty, yet it finishes only when the old Delay(1) is over, between 0.5
    // and 1.1 seconds later.
    EXPECT_GT(std::exchange(play.finished, 0), 0);
    play.play("");
    play.game.seconds(0.5);
    EXPECT_EQ(play.finished, 0);
    play.game.seconds(0.6);
    EXPECT_GT(play.finished, 0);
}

TEST(Sequencer, aMessageStartsWhoeverWaitsForItOnce) {
    Play play;
    // The second command sends "landed" when it ends after 0.2 seconds, which starts the first.
    // Sending the same message again by hand must not start it twice.
    play.play("Delay(0)@landed; Delay(0.2)->Message(landed)");
    play.game.seconds(0.1);
    EXPECT_EQ(play.started, "Delay(0.2)");
    play.game.seconds(0.3);
    Sequencer::message("landed");
    EXPECT_EQ(play.started, "Delay(0.2)Delay(0)");
}

TEST(Sequencer, canBeFinishedAtOnceAndPaused) {
    Play play;
    play.play("Delay(9); Delay(9)@2; Delay(9)@never");
    play.sequencer->pauseSequencer();
    // Three seconds would be enough for the command at 2, but paused time doesn't count for it.
    play.game.seconds(3);
    EXPECT_EQ(play.started, "Delay(9)");
    play.sequencer->resumeSequencer();
    // Completing ends what runs and what waits for a time, but not what waits for a message. Once
    // the message has come, a second call ends that one too.
    play.sequencer->forceComplete();
    EXPECT_FALSE(play.sequencer->areCurrentEntryCommandsDone()) << "one still waits for its message";
    Sequencer::message("never");
    play.sequencer->forceComplete();
    EXPECT_TRUE(play.sequencer->areCurrentEntryCommandsDone());
}

// A command that can't read what it was given, say.
class SequencerCommandStumble : public SequencerCommand {
public:
    static void describe(Describe<SequencerCommandStumble>&);

protected:
    void play(const Value&) override { throw Error("stumbled"); }
};
DESCRIBE(SequencerCommandStumble) { d.base<SequencerCommand>(); }

TEST(Sequencer, goesOnAfterACommandThatFails) {
    Play play;
    play.play("Stumble(); SetVariable(doll,bought); Delay(0.1)");
    // The failing command is still reported as started, and those after it start in the same call.
    EXPECT_EQ(play.started, "Stumble()SetVariable(doll,bought)Delay(0.1)");
    play.game.seconds(0.3);
    EXPECT_GT(play.finished, 0);
}

// On its way for a while.
class SequencerCommandWander : public SequencerCommand {
public:
    // Static because the sequencer makes the command itself and the test has no hold on it. The
    // count therefore outlives a round and must be set back by hand.
    static inline int steps;
    static void describe(Describe<SequencerCommandWander>&);

protected:
    void play(const Value&) override { startSteplet(wander()); }
    Steplet wander() {
        // Yielding after each step spreads the walk over many frames, so it is still under way
        // when the scene changes.
        for (int i = 0; i < 100; i++, steps++) co_yield nullptr;
        stop();
    }
};
DESCRIBE(SequencerCommandWander) { d.base<SequencerCommand>(); }

TEST(Sequencer, breaksOffWhenAnotherSceneIsLoaded) {
    // A closed sequencer must break off just like an open one, both the running walk and the
    // command still to come.
    for (bool isClosed : {false, true}) {
        Play play;
        play.play("Wander(); Delay(0)@0.1");
        play.game.frames(3);
        if (isClosed) play.sequencer->close();
        play.game.frames(1);
        EXPECT_GT(SequencerCommandWander::steps, 0);
        SceneManagerExtended::sceneLoadStarted.raise();
        // Cleared after the event, so that whatever is counted from here on was done by something
        // that survived the change.
        SequencerCommandWander::steps = 0;
        play.started.clear();
        play.game.seconds(0.5);
        EXPECT_EQ(SequencerCommandWander::steps, 0);
        EXPECT_EQ(play.started, "");
    }
}

TEST(Sequencer, changesNodesByTheirName) {
    Play play;
    auto lamp = SceneNode::create("Lamp"), hook = SceneNode::create("Hook");
    hook->setPosition({3, 4, 0});
    // MoveTo takes the goal first and then the node to move. Names match in any case, as "lamp"
    // shows. Lamp has no sequencer, so SetEnabled must not fall back on the one that plays this.
    play.play("MoveTo(Hook, lamp); SetEnabled(Sequencer, false, Lamp); SetActive(Hook, flip); MoveTo(Lamp, "
              "Hook, 2)");
    EXPECT_EQ(lamp->position(), Vec3(3, 4, 0));
    EXPECT_FALSE(hook->isActive());
    // Hook is inactive by now and must still be found by name, and a name that nobody has does no
    // harm.
    play.play("SetActive(hook); SetActive(nobody)");
    EXPECT_TRUE(hook->isActive());
    EXPECT_TRUE(play.sequencer->isEnabled());
}

TEST(Sequencer, keepsAMessageThatComesWhileTheGameStandsStill) {
    Play play;
    play.play("Delay(0)@landed");
    // With time held at 0 the message arrives but starts nothing. It is kept, and the command
    // starts in the first frame after the release.
    Lock pause = Time::hold(0);
    Sequencer::message("landed");
    play.game.frames(3);
    EXPECT_EQ(play.started, "");
    pause.release();
    play.game.frames(1);
    EXPECT_EQ(play.started, "Delay(0)");
}

TEST(Sequencer, movesThingsInTimeAndAlwaysToTheirGoal) {
    Play play;
    auto lamp = SceneNode::create("Lamp"), hook = SceneNode::create("Hook");
    hook->setPosition({4, 0, 0});
    play.play("MoveTo(Hook,Lamp,2)");
    play.game.seconds(1);
    // Half of the 2 seconds brings the lamp half of the way, to 2 of 4. Whatever cuts the move
    // short, completion or the end of the sequencer, puts it at the goal.
    EXPECT_NEAR(lamp->position().x, 2, 0.1);
    play.sequencer->forceComplete();
    EXPECT_EQ(lamp->position(), Vec3(4, 0, 0));
    lamp->setPosition({});
    play.play("MoveTo(Hook,Lamp,0.05)");
    EXPECT_EQ(lamp->position(), Vec3(4, 0, 0)) << "that is no time at all";
    lamp->setPosition({});
    play.play("MoveTo(Hook,Lamp,2)");
    play.game.seconds(0.5);
    destroyNow(play.sequencer->node());
    EXPECT_EQ(lamp->position(), Vec3(4, 0, 0));
}

TEST(Sequencer, givesTheCameraBackAsItWas) {
    Play play;
    auto camera = SceneNode::create("Eye")->add<Camera>();
    camera->node()->tag = "MainCamera";
    auto door = SceneNode::create("Door");
    door->setPosition({3, 2, 5});
    play.play("Zoom2D(Door,2,1)");
    play.game.seconds(1.1);
    // The camera takes x and y from the door but keeps its own z, or it would move in depth.
    EXPECT_EQ(camera->node()->position(), Vec3(3, 2, 0));
    EXPECT_EQ(camera->size, 2);
    play.sequencer->close();
    // Closing gives back position and size, here the 5 the camera had before the zoom; a few
    // frames are left for it.
    play.game.frames(4);
    EXPECT_EQ(camera->node()->position(), Vec3());
    EXPECT_EQ(camera->size, 5);
}

// Whatever is missing, and whenever it is hurried: nothing is left over.
TEST(Sequencer, endsEveryCommandAlsoWithoutWhatItNames) {
    // Hurried before the first frame, early, later, and with 1000 not at all, as the loop ends
    // after 200 frames.
    for (int hurryAt : {0, 3, 20, 1000}) {
        Play play;
        auto gull = SceneNode::create("Gull");
        std::string all;
        for (const Type* type : Type::of<SequencerCommand>().subtypes()) {
            // WaitForMessage is left out since nobody sends its message here. The rest come from
            // the type list, so a new command is tested without being named.
            if (!type->canMake() || type->name() == "SequencerCommandWaitForMessage") continue;
            std::string name = type->name().substr(std::string_view("SequencerCommand").size());
            for (auto arguments : {"()", "(nobody,nobody,nobody,nobody)", "(Gull,Gull,0.1)", "(0,0.2,x,1)"})
                all += name + arguments + "; ";
        }
        play.play(all);
        for (int frame = 0; frame < 200 && !play.sequencer->areCurrentEntryCommandsDone(); ++frame) {
            if (frame == hurryAt) play.sequencer->forceComplete();
            play.game.frames(1);
        }
        EXPECT_TRUE(play.sequencer->areCurrentEntryCommandsDone()) << hurryAt;
    }
}

}
