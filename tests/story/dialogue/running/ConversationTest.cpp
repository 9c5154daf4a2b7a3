/*
 * Writes a short conversation with a question and two answers, then taps and chooses through it,
 * checking what is on the screen and that the end is told once and closes it.
 */
#include "tests/support/Talk.h"

namespace game {

TEST(Conversation, goesFromLineToLineToTheAnswerAndEnds) {
    TestGame game;
    Talk talk(game);
    talk.line("The post is here!");
    int question = talk.line("So what do we write?");
    int promise = talk.answer("We'll look for her", {.after = question});
    talk.line("I'm looking already.", {.after = promise});
    talk.answer("Nothing", {.after = question});

    talk.start();
    EXPECT_EQ(talk.seen(), "The post is here!");
    EXPECT_TRUE(D::i<IDialogueController>()->isConversationActive());
    talk.tap();
    EXPECT_EQ(talk.seen(), "So what do we write? > We'll look for her > Nothing");
    // Answers count from 1: this is "We'll look for her", whose line follows.
    talk.choose(1);
    EXPECT_EQ(talk.seen(), "I'm looking already.");
    EXPECT_EQ(talk.ends(), 0);
    talk.tap();
    EXPECT_EQ(talk.ends(), 1);
    EXPECT_FALSE(D::i<IDialogueController>()->isConversationActive());
    EXPECT_FALSE(talk.screen->isOpen);
}

}
