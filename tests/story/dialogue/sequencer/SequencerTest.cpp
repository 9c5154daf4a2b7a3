/*
 * Checks first how the text of a sequence is read into commands, then how a sequencer runs them.
 * The parser's result is written back as short text and compared; the sequencer's is followed
 * through the commands it reports as started and the number of times it reports an end. Time
 * passes just when a test advances the game.
 */
#include "story/dialogue/sequencer/Sequencer.h"

#include "engine/base/Text.h"
#include "story/dialogue/sequencer/SequencerCommandParser.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

// Every command in short: name(arguments) time or message, lines, end message.
std::string parsed(const std::string& sequence) {
    std::string text;
    for (auto& c : SequencerCommandParser::parse(sequence)) {
        text += (text.empty() ? "" : " | ") + std::string(c.required ? "!" : "") + c.commandName + "(" +
                Text::join(c.args, ",") + ")";
        // A command that waits for a message has a time above 0 as well, or its message would not
        // be written here. An "@" with nothing behind it leaves the time at 0.
        if (c.time > 0) text += "@" + (c.message.empty() ? Text::toText(c.time) : c.message);
        if (c.durationEntries) text += "#" + std::to_string(c.durationEntries);
        if (!c.endMessage.empty()) text += ">" + c.endMessage;
    }
    return text;
}

struct Play {
    TestGame game;
    Ref<Sequencer> sequencer = SceneNode::create("Sequencer")->add<Sequencer>();
    std::string started; // the commands, in their order
    int finished = 0;

    Play() {
        Sequencer::onActiveCommandChanged.add(
            {sequencer, [this](const Ref<SequencerCommand>&, const std::string& text) { started += text; }});
        sequencer->finishedSequenceHandler.add([this] { ++finished; });
    }
    void play(const std::string& sequence) { sequencer->playSequence({}, sequence, false, ""); }
};

}

TEST(SequencerCommandParser, readsWhatWritersWrite) {
    // Spaces don't matter, and "@" and "#" may come in either order. One unknown word before a
    // name is passed over, but with two the command is dropped.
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
    };
    for (auto& one : cases) EXPECT_EQ(parsed(one.sequence), one.commands) << one.sequence;
}

TEST(Sequencer, startsCommandsAtTheirTimeAndEndsWithTheLast) {
    Play play;
    // The two without a time start at once, ahead of the first. That one starts at 0.5 and ends at
    // 0.6, so nothing is finished at 0.4 but it is at 0.7.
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
    play.play("Delay(1)#1");
    play.game.frames(2);
    // "#1" lets the first line end while its Delay runs on. The count is set back to 0, so that
    // what follows counts the empty second line, held until the second is over.
    EXPECT_GT(std::exchange(play.finished, 0), 0);
    play.play("");
    play.game.seconds(0.5);
    EXPECT_EQ(play.finished, 0);
    play.game.seconds(0.6);
    EXPECT_GT(play.finished, 0);
}

TEST(Sequencer, aMessageStartsWhoeverWaitsForItOnce) {
    Play play;
    play.play("Delay(0)@landed; Delay(0.2)->Message(landed)");
    play.game.seconds(0.1);
    EXPECT_EQ(play.started, "Delay(0.2)");
    play.game.seconds(0.3);
    // The end of Delay(0.2) has already sent this message, so sending it again must not start
    // Delay(0) twice.
    Sequencer::message("landed");
    EXPECT_EQ(play.started, "Delay(0.2)Delay(0)");
}

TEST(Sequencer, canBeFinishedAtOnceAndPaused) {
    Play play;
    play.play("Delay(9); Delay(9)@2; Delay(9)@never");
    play.sequencer->pauseSequencer();
    play.game.seconds(3);
    EXPECT_EQ(play.started, "Delay(9)");
    play.sequencer->resumeSequencer();
    // Ends what runs or waits for its time, but not what waits for a message. That one has to be
    // started by its message before it can be completed.
    play.sequencer->forceComplete();
    EXPECT_FALSE(play.sequencer->areCurrentEntryCommandsDone()) << "one still waits for its message";
    Sequencer::message("never");
    play.sequencer->forceComplete();
    EXPECT_TRUE(play.sequencer->areCurrentEntryCommandsDone());
}

TEST(Sequencer, changesNodesByTheirName) {
    Play play;
    auto lamp = SceneNode::create("Lamp"), hook = SceneNode::create("Hook");
    hook->setPosition({3, 4, 0});
    // MoveTo names the goal first, so the lamp goes to the hook. Names match whatever their case,
    // Lamp has no sequencer to switch off, and a hidden hook can still be found.
    play.play("MoveTo(Hook, lamp); SetEnabled(Sequencer, false, Lamp); SetActive(Hook, flip); MoveTo(Lamp, "
              "Hook, 2)");
    EXPECT_EQ(lamp->position(), Vec3(3, 4, 0));
    EXPECT_FALSE(hook->isActive());
    play.play("SetActive(hook); SetActive(nobody)");
    EXPECT_TRUE(hook->isActive());
    EXPECT_TRUE(play.sequencer->isEnabled());
}

}
