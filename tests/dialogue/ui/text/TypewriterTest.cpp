/*
 * Plays a typewriter effect on a label frame by frame and checks its pace, its rests and its
 * standstill while time is held. The fixture starts the effect on a new node, the tests advance
 * the game, and seen() reads the progress back from the label's text. The last test cuts rich text
 * directly and needs no game.
 */
#include "dialogue/ui/text/StringExt.h"
#include "dialogue/ui/text/TransparentTypewriterEffect.h"
#include "engine/scene/Time.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

struct Typewriter : testing::Test {
    TestGame game;
    Ref<Label> label;
    Ref<TransparentTypewriterEffect> effect;

    void type(const std::string& text) {
        auto node = SceneNode::create("Line");
        label = node->add<Label>();
        label->text = text;
        effect = node->add<TransparentTypewriterEffect>();
        effect->charPerSecond = 40;
        effect->play();
    }
    // Letters not yet typed stay in the text behind a transparent colour tag. Once the tag is
    // gone, find gives npos and the whole text counts as seen.
    std::string seen() const { return label->text.substr(0, label->text.find("<color=#ffffff00>")); }
};

}

TEST_F(Typewriter, isAsFastAtEveryFrameRate) {
    for (double rate : {10, 30, 60, 144}) {
        type("abcdefghijklmnopqrstuvwxyz");
        // Half a second at 40 letters a second makes 20. The tolerance is one frame's letters plus
        // one, so 5 at 10 frames a second.
        game.frames(int(rate / 2), 1 / rate);
        EXPECT_NEAR(double(seen().size()), 20, 40 / rate + 1) << rate;
    }
}

TEST_F(Typewriter, keepsTheWholeTextInPlaceAndRestsAsASpeakerDoes) {
    type("Well, yes. <b>No</b>!");
    effect->restAtComma = 0.15f;
    effect->restAtEnd = 0.3f;
    effect->play();
    double comma = 0, point = 0;
    for (int i = 0; i < 120 && effect->isPlaying(); ++i) {
        EXPECT_EQ(StringExt::withoutTags(label->text), "Well, yes. No!");
        if (seen() == "Well,") comma += Time::delta();
        if (seen() == "Well, yes.") point += Time::delta();
        game.frames(1);
    }
    // The rest comes on top of the letter's own 1/40 second: 0.15 + 0.025 = 0.175, and 0.3 + 0.025
    // = 0.325 for the full stop.
    EXPECT_NEAR(comma, 0.175, 0.04);
    EXPECT_NEAR(point, 0.325, 0.04);
    EXPECT_EQ(label->text, "Well, yes. <b>No</b>!");
}

TEST_F(Typewriter, standsStillWithTheGameAndShowsAllWhenItIsSwitchedOff) {
    type("Thirty years, come autumn");
    game.frames(10);
    {
        Lock pause = Time::hold(0);
        std::string before = seen();
        game.frames(20);
        EXPECT_EQ(seen(), before);
    }
    effect->setEnabled(false);
    EXPECT_EQ(label->text, "Thirty years, come autumn");
}

TEST(StringExt, cutsTextsBetweenLettersAndClosesTheirTags) {
    std::string rest, text = "Да <b>нет <color=#ff0000>!</color></b>.";
    // Letters and spaces outside the tags count, a two-byte Cyrillic letter as one.
    EXPECT_EQ(StringExt::richTextLength(text), 9);
    EXPECT_EQ(StringExt::richTextSubString(text, 8, rest), "Да <b>нет <color=#ff0000>!</color></b>");
    EXPECT_EQ(rest, ".");
    EXPECT_EQ(StringExt::richTextSubString(text, 4, rest), "Да <b>н</b>");
    EXPECT_EQ(StringExt::withoutTags(rest), "ет !.");
}

}
