/*
 * Checks single remarks: in which order a trigger says them, when its conditions are asked, and
 * how a barker picks a conversation. The bubble sits on the same node as the trigger, collects
 * what is said and counts as playing until the test clears isShown. After each remark the tests
 * clear it and let frames pass, so that the next one is not tried while the bubble is still busy.
 */
#include "dialogue/DialogueLua.h"
#include "dialogue/spare/BarkStarters.h"
#include "tests/support/Talk.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class OwnBubble : public Scriptlet, public virtual IBarkUI {
public:
    std::vector<std::string> said;
    bool isShown = false;
    void bark(std::shared_ptr<Subtitle> subtitle) override {
        said.push_back(subtitle->formattedText.text);
        isShown = true;
    }
    bool isPlaying() const override { return isShown; }
    static void describe(Describe<OwnBubble>&);
};
DESCRIBE(OwnBubble) { d.base<Scriptlet>().implements<IBarkUI>(); }

}

TEST(Bark, isOneOfTheFirstLinesInTheirOrder) {
    TestGame game;
    Talk talk(game);
    // With .after = 0 all three hang on the start entry as choices. Otherwise they would form a
    // chain, and only the first could be a remark.
    for (auto* remark : {"One.", "Two.", "Three."}) talk.line(remark, {.after = 0});
    auto captain = SceneNode::create("captain");
    auto bubble = captain->add<OwnBubble>();
    auto trigger = captain->add<BarkTrigger>();
    trigger->conversation = Talk::title;
    trigger->barkOrder = BarkOrder::Sequential;
    // Four uses for three remarks, so the last one begins again with "One.".
    for (int i = 0; i < 4; ++i) {
        trigger->onUse();
        game.frames(2);
        bubble->isShown = false;
        game.frames(2);
    }
    EXPECT_EQ(bubble->said, (std::vector<std::string>{"One.", "Two.", "Three.", "One."}));
    // The condition of the trigger itself fails, so nothing is added to the four remarks.
    trigger->condition.luaConditions = {"false"};
    trigger->onUse();
    EXPECT_EQ(bubble->said.size(), 4);
}

TEST(Bark, mayKeepItsRemarksAndItsPlaceAmongThem) {
    TestGame game;
    Talk talk(game);
    for (auto* remark : {"One.", "Two."})
        talk.line(remark, {.after = 0, .condition = "Variable.silent ~= true"});
    auto captain = SceneNode::create("captain");
    auto bubble = captain->add<OwnBubble>();
    auto bark = [&](const Ref<BarkStarter>& starter) {
        starter->conversation = Talk::title;
        starter->barkOrder = BarkOrder::Sequential;
        // The valid remarks are gathered at the first bark and used again later.
        starter->cacheBarkLines = true;
        starter->tryBark({});
        game.frames(2);
        bubble->isShown = false;
        game.frames(2);
    };
    auto starter = captain->add<BarkTrigger>();
    bark(starter);
    // From here on both remarks would fail their condition. "Two." is still said because it was
    // cached while the condition held.
    DialogueLua::setVariable("silent", true);
    bark(starter);
    EXPECT_EQ(bubble->said, (std::vector<std::string>{"One.", "Two."})) << "no condition was asked again";
    DialogueLua::setVariable("silent", false);
    bark(starter);
    // A new trigger has no cache of its own, but the place in the order outlives the old one.
    // After "One.", "Two.", "One." it goes on with "Two.".
    bark(captain->add<BarkTrigger>());
    EXPECT_EQ(bubble->said.back(), "Two.") << "the next scene goes on where this one was";
}

TEST(Bark, takesAnotherConversationEachTime) {
    TestGame game;
    auto trigger = SceneNode::create("Phone")->add<BarkTrigger>();
    auto barker = trigger->node()->add<RandomDialogueBarker>();
    std::set<std::string> heard;
    for (int i = 0; i < 60; ++i) {
        // The name from the last round is compared with the new one, so the same conversation
        // never comes twice in a row.
        std::string before = trigger->conversation;
        barker->setUpRandomConv(trigger);
        EXPECT_NE(trigger->conversation, before);
        heard.insert(trigger->conversation);
    }
    // Sixty rounds reach six different names, and the seventh is not among them.
    EXPECT_EQ(heard.size(), 6);
    EXPECT_FALSE(heard.contains("PhoneBark_7"));
}

}
