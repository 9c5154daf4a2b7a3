/*
 * Checks conversations that run in bubbles while the game goes on: waiting for the speakers,
 * pausing, interrupting and choosing the way. A bubble and an actor manager made for the tests are
 * registered in place of the real ones and keep the callbacks they are given. A test therefore
 * decides when a speaker is ready and when a line has been read, and then lets frames pass so that
 * the conversation can react.
 */
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/ports/IConversationActorManager.h"
#include "dialogue/running/BarkConversations.h"
#include "tests/support/Talk.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// The bubble over the captain's head.
class ToldBubble : public Scriptlet, public virtual IBarkConversationUI {
public:
    std::string seen;
    Action<> read; // the line could be read

    void showSubtitle(std::shared_ptr<Subtitle> subtitle, Action<> onBlobTimeOut) override {
        seen = subtitle->formattedText.text;
        // Kept and not called, so the line stays until the test says it was read.
        read = std::move(onBlobTimeOut);
    }
    void hideSubtitle(std::shared_ptr<Subtitle>) override { seen = ""; }
    bool hasActiveBlob(int) const override { return !seen.empty(); }
    static void describe(Describe<ToldBubble>&);
};
DESCRIBE(ToldBubble) { d.base<Scriptlet>().implements<IBarkConversationUI>(); }

// Captain and Ilka, who have something to do.
class People : public Scriptlet, public virtual IConversationActorManager {
public:
    std::map<std::string, Action<>> busy;
    std::vector<std::string> free;

    // True promises that onReady will be called later, which the tests do by hand through busy. An
    // unknown name is refused at once.
    bool prepare(const std::string& name, const std::string&, Action<> onReady) override {
        if (name != "captain" && name != "ilka") return false;
        busy[name] = std::move(onReady);
        return true;
    }
    bool resetActions(const std::string&) override { return true; }
    void onLine(const std::shared_ptr<Subtitle>&) override {}
    // Keeps the order in which the speakers are let go.
    void onEndBarkConversation(const std::string& name) override { free.push_back(name); }
    static void describe(Describe<People>&);
};
DESCRIBE(People) { d.base<Scriptlet>().implements<IConversationActorManager>(); }

class BarkConversation : public testing::Test {
protected:
    // Members are built before this body runs, so the game already exists when the nodes are
    // created and registered.
    BarkConversation() {
        bubble = SceneNode::create("Bubble")->add<ToldBubble>();
        SceneComponentProvider::registerComponent<IBarkConversationUI>(bubble);
        people = SceneNode::create("People")->add<People>();
        SceneComponentProvider::registerComponent<IConversationActorManager>(people);
        barks = DialogueManager::instance()->node()->get<BarkConversations>();
    }
    void start() {
        // The frames give the conversation time to ask both speakers to get ready, which fills
        // busy.
        barks->startBarkConversation(Talk::title, "captain", {"ilka"});
        game.frames(4);
    }
    void read() {
        // The callback is taken out before it is called, because the call may lead to the next
        // line, which stores its own. Clearing it afterwards would lose that one.
        std::exchange(bubble->read, {})();
        game.frames(3);
    }

    // Has to stand before talk, which is built with it.
    TestGame game;
    Talk talk{game};
    Ref<ToldBubble> bubble;
    Ref<People> people;
    Ref<BarkConversations> barks;
};

}

TEST_F(BarkConversation, beginsWhenAllAreFreeAndGoesOnByItself) {
    talk.line("Full sail!");
    talk.line("A cloud.");
    start();
    people->busy["captain"]();
    game.frames(2);
    EXPECT_EQ(bubble->seen, "") << "Ilka still has something to do";
    people->busy["ilka"]();
    game.frames(2);
    EXPECT_EQ(bubble->seen, "Full sail!");
    read();
    EXPECT_EQ(bubble->seen, "A cloud.");
    EXPECT_TRUE(barks->isAnyActive());
    read();
    EXPECT_EQ(bubble->seen, "");
    EXPECT_FALSE(barks->isAnyActive());
    // The speakers are let go once the conversation is over, Ilka before the captain.
    EXPECT_EQ(people->free, (std::vector<std::string>{"ilka", "captain"}));
}

TEST_F(BarkConversation, waitsWhileItIsPaused) {
    talk.line("Full sail!");
    start();
    barks->pauseAllBarkConversations();
    // Both become ready during the pause, and this must not be lost: the line appears after the
    // conversation is resumed.
    for (auto& [name, idle] : people->busy) idle();
    game.frames(2);
    EXPECT_EQ(bubble->seen, "");
    barks->resumeAllBarkConversations();
    game.frames(2);
    EXPECT_EQ(bubble->seen, "Full sail!");
    barks->pauseAllBarkConversations();
    EXPECT_EQ(bubble->seen, "");
    // These five seconds pass while the bubble is hidden, so they don't count as reading time. The
    // line comes back at once, without a frame.
    game.seconds(5);
    barks->resumeAllBarkConversations();
    EXPECT_EQ(bubble->seen, "Full sail!") << "there was no time to read it";
    // This time the line was visible for long enough, so the next pause ends it and resuming
    // doesn't bring it back.
    game.seconds(1.5);
    barks->pauseAllBarkConversations();
    barks->resumeAllBarkConversations();
    EXPECT_EQ(bubble->seen, "") << "it was read";
}

TEST_F(BarkConversation, doesNotBeginUnderAWindowThatOpensAtTheSameTime) {
    talk.line("Full sail!");
    // In the first pass the conversation outlives the pause and then asks both speakers. In the
    // second one Ilka is called away during the pause, so nobody is asked.
    for (bool isWantedElsewhere : {false, true}) {
        people->busy.clear();
        barks->startBarkConversation(Talk::title, "captain", {"ilka"});
        // One frame is too short for the speakers to be asked, so the pause comes before anybody
        // walks.
        game.frames(1);
        barks->pauseAllBarkConversations();
        game.frames(4);
        EXPECT_TRUE(people->busy.empty()) << "nobody walks there";
        EXPECT_TRUE(barks->isAnyActive());
        if (isWantedElsewhere) barks->tryInterruptBarkConversation("ilka");
        barks->resumeAllBarkConversations();
        game.frames(4);
        EXPECT_EQ(people->busy.size(), isWantedElsewhere ? 0 : 2);
        // Ends what the first pass has begun, so that the second starts afresh.
        barks->stopAllBarkConversations();
    }
}

TEST_F(BarkConversation, isInterruptedOnlyWhereItsLineAllowsThat) {
    int line = talk.line("Full sail!");
    talk.entry(line).canBeInterrupted = false;
    start();
    // The line forbids interrupting, but it has not been shown yet, so its setting doesn't matter
    // here.
    EXPECT_TRUE(barks->tryInterruptBarkConversation("captain"));
    EXPECT_FALSE(barks->isAnyActive()) << "he is wanted elsewhere before he has begun";
    start();
    for (auto& [name, idle] : people->busy) idle();
    game.frames(2);
    EXPECT_FALSE(barks->tryInterruptBarkConversation("captain"));
    EXPECT_EQ(bubble->seen, "Full sail!");
    // Changed while the line is on show: the setting is read when somebody tries to interrupt, not
    // when the line begins.
    talk.entry(line).canBeInterrupted = true;
    EXPECT_TRUE(barks->tryInterruptBarkConversation("captain"));
    EXPECT_FALSE(barks->isAnyActive());
}

TEST_F(BarkConversation, takesOneOfSeveralWaysByChance) {
    int question = talk.line("Another boot.");
    // All three follow the question. Without .after each would follow the one before it.
    for (auto* answer : {"Left.", "Left again.", "Not a right one."}) talk.line(answer, {.after = question});
    std::set<std::string> heard;
    // With equal chances, thirty rounds would miss one of the three answers about once in 60,000
    // runs.
    for (int i = 0; i < 30; ++i) {
        start();
        for (auto& [name, idle] : people->busy) idle();
        game.frames(2);
        read();
        heard.insert(bubble->seen);
        // Ends the conversation, so that the next round can start it again.
        read();
    }
    EXPECT_EQ(heard.size(), 3);
}

TEST_F(BarkConversation, withoutAValidLineBlocksNobody) {
    talk.line("Never", {.condition = "false"});
    start();
    EXPECT_FALSE(barks->isAnyActive());
    // Hangs on the start entry beside the line that can't be said, so there is now a valid way.
    talk.line("Now!", {.after = 0});
    start();
    EXPECT_TRUE(barks->isAnyActive());
}

}
