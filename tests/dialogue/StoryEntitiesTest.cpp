/*
 * Checks that quests are wired to their records, their predecessors and their conversations, and
 * that event triggers start under the right conditions. The first test runs on the packed content:
 * it follows one quest's links, completes it, listens for state events and then merges a further
 * database that brings a new quest. The second test needs no game at all and feeds events straight
 * into a trigger that counts its starts.
 */
#include "core/eventbus/GameEvents.h"
#include "data/entities/AbstractGEManager.h"
#include "data/gem/CommonGEManager.h"
#include "dialogue/Events.h"
#include "dialogue/database/ConversationLink.h"
#include "dialogue/database/ConversationModel.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/database/NotScriptletTrigger.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/database/StoryQuests.h"
#include "dialogue/database/Transition.h"
#include "engine/scene/Scenes.h"
#include "tests/support/TestGame.h"

namespace game {

using parlivo::DialogueDatabase;

// As the game ships: each quest knows its record, what it follows, and when its conversations are played. A day that
// comes later brings its own quests.
TEST(StoryEntities, belongTogether) {
    TestGame game(TestGame::withContent());
    Scenes::load("Preloader");
    // The preloader scene needs this time to run before the managers are asked for their models.
    game.seconds(1.5);
    auto manager = D::i<AbstractGEManager>();
    auto quest = [&](const char* name) { return manager->getModelManager()->getModel<QuestModel>(name); };
    auto campfire = quest("campfire");
    ASSERT_TRUE(campfire && campfire->databaseRecord);
    // The record points back to its model weakly, so the two don't keep each other alive.
    EXPECT_EQ(campfire->databaseRecord->questModel.lock(), campfire);
    EXPECT_EQ(campfire->location, 1);
    ASSERT_EQ(campfire->parentTransitions.size(), 1u);
    EXPECT_EQ(campfire->parentTransitions[0]->sourceQuest.lock(), quest("pier_plank"));
    auto link =
        std::ranges::find(campfire->conversationLinks, "what_works", &ConversationLink::conversationId);
    ASSERT_NE(link, campfire->conversationLinks.end());
    EXPECT_EQ((*link)->questState, QuestState::Active);
    EXPECT_TRUE((*link)->conversation.lock());

    // Creating the modifications changes nothing yet; they take effect when the user data manager
    // applies them. With mayWait off the new state can be read on the next line, without a frame
    // in between.
    auto change = campfire->questUserData()->createQuestStateModifications(QuestState::Success);
    manager->getUserDataManager()->applyUDModifications(change, {.mayWait = false});
    EXPECT_EQ(QuestLog::getQuestState("campfire"), QuestState::Success) << "scripts see it";
    // A quest that has succeeded can't fail afterwards, and this shows as an empty list of
    // changes.
    EXPECT_TRUE(campfire->questUserData()->createQuestStateModifications(QuestState::Failure).empty());

    std::vector<QuestStateChanged> told;
    subscribe<QuestStateChanged>([&](auto& event) { told.push_back(event); });
    QuestLog::setQuestState("bench", QuestState::Active);
    QuestLog::setQuestState("bench", QuestState::Success, true);
    // The state was set twice, but one event was told.
    ASSERT_EQ(told.size(), 1u);
    EXPECT_EQ(told[0].questCost, 1);
    EXPECT_FALSE(told[0].parentQuest);

    Ref<DialogueDatabase> day = new DialogueDatabase;
    auto record = day->items.emplace_back(std::make_shared<parlivo::Quest>());
    record->id = 12345;
    record->name = "party";
    // The new quest names its predecessor in the field "After", here the last quest of the story.
    // The parent transition checked below is made from it.
    parlivo::Field::setValue(record->fields, "After", StoryQuests::instance()->quests.back().name);
    DialogueDatabaseController::instance()->mergeDay(day);
    // The model of the new quest is looked up after some frames, not right after the merge.
    game.frames(3);
    ASSERT_TRUE(quest("party") && quest("party")->questUserData());
    ASSERT_EQ(quest("party")->parentTransitions.size(), 1u);
    EXPECT_EQ(quest("party")->parentTransitions[0]->sourceQuest.lock(),
              quest(StoryQuests::instance()->quests.back().name.c_str()));
    // The pointer is the same as before the merge, so models that others hold stay valid.
    EXPECT_EQ(quest("campfire"), campfire);
}

TEST(Triggers, waitForWhatTheyNeed) {
    struct Trigger : NotScriptletTrigger {
        int tried = 0;
        // Counts instead of starting anything, so the number of events that passed can be read.
        void tryStart() override { tried++; }
    } trigger;
    // The first argument has no value and therefore asks for nothing, so two of the three are
    // kept.
    trigger.trackingEvent.fromJson(JSONNode::parse(R"({"EventType": "RESOURCE_EVENT", "EventArgs": [
        {"ArgType": "ITEM_ID"}, {"ArgType": "AMOUNT", "ArgValue": "5"}, {"ArgType": "place", "ArgValue": "pier"}]})"));
    EXPECT_EQ(trigger.trackingEvent.eventName(), "ResourceEvent");
    EXPECT_EQ(trigger.trackingEvent.toJson()["EventType"].value(), "RESOURCE_EVENT"); // as others read it
    EXPECT_EQ(trigger.trackingEvent.args.size(), 2u);
    // Four amounts and two places make eight events. One of them passes, the amount 5 at the pier:
    // the number 5 matches the text "5", while 6 is not taken as enough and a missing place does
    // not count as a match.
    for (Value amount : {Value(), Value("six"), Value(6), Value(5)})
        for (Value place : {Value(), Value("pier")}) {
            GameEventsArgs event;
            event.setArg("amount", amount);
            event.setArg("place", place);
            trigger.processEvent(event);
        }
    EXPECT_EQ(trigger.tried, 1);
    // Without arguments there is nothing left to compare, so even an empty event starts it.
    trigger.trackingEvent.args.clear();
    trigger.processEvent(GameEventsArgs());
    EXPECT_EQ(trigger.tried, 2);
}

}
