/*
 * Moves the story back and forth with its debug tools and checks quests, levels, stars, things and
 * people on the island. The fixture takes the quests in story order and puts its own prices in
 * place of the game's, so the sums can be worked out by hand. Acts such as "quests open" and
 * "quest" change the whole story, while the tools for sequences, talks and cutscenes are built
 * from bare nodes and linked by the test. In these checks a quest that is done has the state
 * Abandoned.
 */
#include "data/entities/Player.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/StoryQuests.h"
#include "goods/claims/PlayerWallet.h"
#include "tests/tools/debug/ToolsOnIsland.h"
#include "tools/debug/story/ConversationStarters.h"
#include "tools/debug/story/DebugCutscenesList.h"
#include "tools/debug/story/DebugToolRunSequencerCommand.h"
#include "tools/debug/story/SequencerLog.h"
#include "tools/debug/story/StoryProgress.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// What the first quests of the story cost in a test.
struct Prices : IQuestStarsProvider {
    std::map<std::string, int> stars;
    // A quest without an entry costs one star, so a test names only the prices that matter to it.
    int requiredStars(const QuestModel& quest) const override {
        return stars.contains(quest.name()) ? stars.at(quest.name()) : 1;
    }
};

class StoryToolsTest : public ToolsOnIsland {
protected:
    // The base must have started the game before the quests can be listed. The prices are
    // registered last and shared with the test, which can still change them afterwards.
    void SetUp() override {
        ToolsOnIsland::SetUp();
        quests = StoryProgress::inOrder();
        ComponentProvider::registerComponent<IQuestStarsProvider>(prices);
    }
    void begin(const std::vector<int>& cost) { // the first quests, with these prices
        for (size_t i = 0; i < cost.size(); ++i) {
            // The price is keyed by the quest's name and set before the quest becomes active.
            prices->stars[quests[i]->name()] = cost[i];
            QuestLog::setQuestState(quests[i]->name(), QuestState::Active);
        }
    }
    static QuestState stateOfQuest(const StoryProgress::Quest& quest) {
        return QuestLog::getQuestState(quest->name());
    }
    static int level() { return Player::level(); }
    static int stars() { return PlayerWallet::of(PlayerWallet::starResource)->balance(); }

    StoryProgress::Quests quests;
    std::shared_ptr<Prices> prices = std::make_shared<Prices>();
};

}

TEST_F(StoryToolsTest, openQuestsEndWithTheLevelsThatTheyCost) {
    begin({2, 0, 5});
    int before = level(), had = stars();
    // The costs of 2, 0 and 5 add up to seven levels. The quest that costs nothing must end as
    // well.
    play("quests open");
    EXPECT_EQ(level(), before + 7);
    EXPECT_EQ(stars(), had) << "these levels bring no star";
    for (int i = 0; i < 3; ++i) EXPECT_EQ(stateOfQuest(quests[size_t(i)]), QuestState::Abandoned) << i;
}

TEST_F(StoryToolsTest, starsAreSpentAsFarAsTheyGo) {
    begin({4, 4, 4});
    // Adds the difference, so the player has exactly 10 stars whatever there was before. Two
    // quests at 4 leave 2, which is too little for the third.
    PlayerWallet::add(PlayerWallet::starResource, 10 - stars());
    play("quests paid");
    EXPECT_EQ(stars(), 2);
    EXPECT_EQ(stateOfQuest(quests[1]), QuestState::Abandoned);
    EXPECT_NE(stateOfQuest(quests[2]), QuestState::Abandoned);
}

TEST_F(StoryToolsTest, theStoryGoesOnAnywhereAndTheIslandFollows) {
    // Prices only, without begin(), as no quest should be active yet. The three add up to 20,
    // which takes a player from level 1 to 21. The fourth has no entry and costs 1, the single
    // star that is left.
    prices->stars = {{quests[0]->name(), 5}, {quests[1]->name(), 5}, {quests[2]->name(), 10}};
    auto built = StoryQuests::instance()->quests[2];
    play("quest " + quests[3]->name());
    EXPECT_EQ(level(), 21);
    EXPECT_EQ(stars(), 1) << "its price";
    EXPECT_EQ(stateOfQuest(quests[2]), QuestState::Abandoned);
    EXPECT_EQ(stateOfQuest(quests[4]), QuestState::Unassigned);
    // Looks the thing up afresh at each call and gives the index of its state: above 0 once the
    // third quest is done, and 0 again when the story goes back before it.
    auto indexOf = [&] {
        return field()->getIsoFieldObjectByName(built.thing).as<AbstractIsoStaticObject>()->currentStateInd();
    };
    EXPECT_GT(indexOf(), 0) << built.thing;

    // Going back keeps the quests before the chosen one as done and makes the later ones
    // unassigned. Of the 20 stars won, 5 have paid for the first quest, so 15 remain.
    play("quest " + quests[1]->name());
    EXPECT_EQ(stateOfQuest(quests[0]), QuestState::Abandoned);
    EXPECT_NE(stateOfQuest(quests[1]), QuestState::Abandoned);
    EXPECT_EQ(stateOfQuest(quests[2]), QuestState::Unassigned);
    EXPECT_EQ(indexOf(), 0) << built.thing;
    EXPECT_EQ(level(), 21) << "won levels stay";
    EXPECT_EQ(stars(), 20 - 5) << "the rest of the story can be paid";
}

TEST_F(StoryToolsTest, peopleAreWhereTheStoryHasThem) {
    auto isThere = [&](const char* person) {
        return field()->getIsoFieldObjectByName(person).as<IsoAlive>()->isCharacterEnabled();
    };
    play("quest bridge");
    EXPECT_TRUE(isThere("panda"));
    // This goes back to a point before the panda arrives, so someone whom the earlier act had
    // brought must be taken away again.
    play("quest hut_weeds");
    EXPECT_FALSE(isThere("panda")) << "who comes later";
    EXPECT_TRUE(isThere("captain"));
    EXPECT_TRUE(isThere("ilka"));
}

TEST_F(StoryToolsTest, whatIsTypedIsPlayedUntilItIsOver) {
    auto tool = SceneNode::create("Tool")->add<DebugToolRunSequencerCommand>();
    tool->command = tool->node()->add<InputField>();
    tool->button = SceneNode::create("Run")->add<Button>();
    auto log = SceneNode::create("Log")->add<SequencerLog>();
    log->currentLabel = log->node()->add<Label>();
    game->frames(3);
    // Types the sequence, starts it and tells after half a second whether the button can be
    // pressed again, which means that the sequence is over.
    auto run = [&](const char* sequence) {
        tool->command->setText(sequence);
        tool->runCommand();
        game->seconds(0.5);
        return tool->button->interactable;
    };
    EXPECT_TRUE(run(""));
    EXPECT_TRUE(run("SetTile(bench,restored)"));
    EXPECT_EQ(stateOf("bench"), "restored");
    // No such message is ever sent, so the command goes on waiting. The log must then show it with
    // the half second that it has run.
    EXPECT_FALSE(run("WaitForMessage(never)"));
    EXPECT_EQ(log->currentLabel->text, " WaitForMessage(never): 0.5\n");
    // Turning the tool off has to break off the waiting command, or the button would stay locked.
    tool->turnOff();
    game->frames(3);
    EXPECT_TRUE(tool->button->interactable);
}

TEST_F(StoryToolsTest, aTypedTitleBeginsThatTalk) {
    auto field = SceneNode::create("Title")->add<InputField>();
    auto ofMenu = SceneNode::create("Tool")->add<ConversationStarter>();
    ofMenu->textInputField = field;
    auto ofPanel = SceneNode::create("Tool")->add<DebugToolStartConversation>();
    ofPanel->conversationName = field;
    ofPanel->button = SceneNode::create("Begin")->add<Button>();
    game->frames(3);
    // Both tools read the same field, and each is tried with an empty title, an unknown one and a
    // real one. The talk is broken off after each try, or the next check would still find it
    // active.
    for (auto& begin : std::vector<std::function<void()>>{[&] { ofMenu->startConversation(); },
                                                          [&] { ofPanel->button->onClick.raise(); }})
        for (auto* title : {"", "nothing of the kind", "dear_nora"}) {
            field->setText(title);
            begin();
            game->frames(3);
            EXPECT_EQ(DialogueManager::isConversationActive(), std::string(title) == "dear_nora") << title;
            DialogueManager::instance()->abortConversation();
        }
}

TEST_F(StoryToolsTest, changesBeforeAQuestAreThoseAboveItsHeading) {
    std::string change = R"({"device_id": "", "id": 1, "model_name": "gold", "model_type": "Resources", )"
                         R"("field_name": "count", "field_value": "", "field_delta": "1", "apply_time": 1, )"
                         R"("is_string": false})"
                         "\n";
    // Two changes stand above the heading and one below it, with an unreadable line between.
    // Asking for the heading gives 2; a heading that is not in the text gives all 3, and the
    // broken line is skipped each time.
    std::string text = change + change + "{no JSON}\n== The second one ==\n" + change;
    EXPECT_EQ(DebugCutscenesList::readModFile(text, "The second one").size(), 2u);
    EXPECT_EQ(DebugCutscenesList::readModFile(text, "Another one").size(), 3u);
}

TEST_F(StoryToolsTest, allThatAPersonCanDoIsListed) {
    auto node = SceneNode::create("Moves");
    node->setActive(false); // until it is set up
    auto moves = node->add<ButtonList>();
    // The list needs an item with a button and a label to work from, so both are in place before
    // the node is made active.
    moves->item = SceneNode::create("Item", node);
    moves->item->add<Button>();
    SceneNode::create("Text", moves->item)->add<Label>();
    node->setActive(true);
    auto browser = SceneNode::create("Browser")->add<DebugCutscenesList>();
    // The browser fills this list on a click, so it has to be linked first. More than 20 entries
    // show that the captain's moves were really found.
    browser->animationContent = moves;
    browser->onCharacterClick("captain");
    EXPECT_GT(moves->count(), 20);
}

}
