/*
 * Checks how the story's days become one database: when they are read from packed content, when
 * two conversations have the same id, and when a day is left out. The first test packs two small
 * days as YAML and reads the controller's master database, the second adds conversations straight
 * to a database of its own, and the third passes days to mergeDay() one at a time. The TestGame is
 * built before a database or the controller is used.
 */
#include "core/log/DebugConsole.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "tests/support/PackedContent.h"
#include "tests/support/TestGame.h"

namespace game {

using parlivo::Conversation;
using parlivo::DialogueDatabase;
using parlivo::DialogueEntry;

namespace {

// Conversation 77 has a START entry without an id of its own, whose link leads to entry 400, the
// line with a price and two languages.
constexpr const char* day1 = R"(
asset: DialogueDatabase
actors:
  - Parlivo.Actor: {id: 1, fields: [{title: Name, value: captain}, {title: IsPlayer, value: "TRUE"}]}
items:
  - Parlivo.Quest: {id: 5, baseRequiredStars: 2, fields: [{title: Name, value: answer_nora}]}
conversations:
  - Parlivo.Conversation:
      id: 77
      fields: [{title: Title, value: dear_nora}, {title: Description}]
      dialogueEntries:
        - Parlivo.DialogueEntry:
            fields: [{title: Title, value: START}]
            outgoingLinks: [{originConversationID: 77, destinationConversationID: 77, destinationDialogueID: 400}]
        - Parlivo.DialogueEntry:
            id: 400
            conversationID: 77
            price: 50
            fields: [{title: Dialogue Text, value: A doll}, {title: Dialogue Text ru, value: Кукла}]
)";
// The captain again, but without IsPlayer, and someone new.
constexpr const char* day2 = R"(
asset: DialogueDatabase
actors:
  - Parlivo.Actor: {id: 1, fields: [{title: Name, value: captain}]}
  - Parlivo.Actor: {id: 2, fields: [{title: Name, value: ilka}]}
)";

}

TEST(DialogueDatabase, joinsTheDaysThatShip) {
    PackedContent content{{"resources/story/day_1.asset.yaml", day1},
                          {"resources/story/day_2.asset.yaml", day2},
                          {"resources/some.texts.csv", "KEY,English,Russian\nhi,hi,привет\n"}};
    TestGame game(content.pack());
    auto master = DialogueDatabaseController::instance()->masterDatabase();

    EXPECT_EQ(master->actors.size(), 2u) << "who speaks on both days is there once";
    // Only the first day says that he is the player, and his second entry must not undo that.
    EXPECT_EQ(master->getCharacterType(1), parlivo::CharacterType::PC);
    EXPECT_EQ(master->getCharacterType(2), parlivo::CharacterType::NPC);
    EXPECT_EQ(master->getQuest("answer_nora")->requiredStars(), 2);

    auto talk = master->getConversation("dear_nora");
    // Goes from START along its link, so this also shows that links can still be followed after
    // the merge.
    auto line = master->getDialogueEntry(talk->getFirstDialogueEntry()->outgoingLinks[0]);
    EXPECT_EQ(line->price, 50);
    EXPECT_EQ(line->responseButtonText(), "A doll");
    EXPECT_EQ(line->textSpeed(), 1);
    // Made of the conversation's title and the entry's id. There is no entry 401, and asking for
    // it gives the invalid tag rather than a failure.
    EXPECT_EQ(master->getEntrytag(77, 400), "dear_nora_400");
    EXPECT_EQ(master->getEntrytag(77, 401), DialogueDatabase::invalidEntrytag);
    // The line was fetched before the switch and still answers in Russian, so the language is
    // looked up with each call.
    Localization::setLanguage("Russian");
    EXPECT_EQ(line->responseButtonText(), "Кукла");
}

// Two talks 7. The second one moves, and only what led to itself follows.
TEST(DialogueDatabase, movesAConversationWhoseIdIsTaken) {
    TestGame game;
    auto talk = [](const char* title) {
        auto conversation = std::make_shared<Conversation>();
        conversation->id = 7;
        conversation->title = title;
        auto entry = conversation->dialogueEntries.emplace_back(std::make_shared<DialogueEntry>());
        entry->conversationID = 7;
        // The first link stays within the talk, the second leads to some other talk 8. When the
        // second talk moves from 7 to 8, the target of its first link has to become 8 too.
        entry->outgoingLinks = {{7, 0, 7, 100}, {7, 0, 8, 100}};
        return conversation;
    };
    Ref<DialogueDatabase> database = new DialogueDatabase;
    database->addConversation(talk("first"));
    database->addConversation(talk("second"));

    // Who comes first keeps the id, and the newcomer gets the free 8.
    EXPECT_EQ(database->getConversation(7)->title, "first");
    auto moved = database->getConversation(8);
    ASSERT_TRUE(moved);
    EXPECT_EQ(moved->title, "second");
    auto& entry = *moved->dialogueEntries[0];
    EXPECT_EQ(entry.conversationID, 8);
    EXPECT_EQ(entry.outgoingLinks[0].destinationConversationID, 8);
    // Removal goes by title. Had the two talks been mixed up, the moved one would be gone or 7
    // would still be there.
    database->removeConversations({"first"});
    EXPECT_EQ(database->getConversation(7), nullptr);
    EXPECT_EQ(database->getConversation("second"), moved);
}

TEST(DialogueDatabase, theStoryGoesOnBehindADayThatIsMissing) {
    TestGame game;
    int errors = 0;
    // Kept in a variable, because the same listener is added to two logs and later removed from
    // both.
    Action<std::string, std::string, Log::Level> listener = [&](const std::string& text, const std::string&,
                                                                Log::Level) {
        errors += text.ends_with("tower follows garden, which is missing");
    };
    for (auto* log : {&DebugConsole::logMessageReceivedThreaded, &Log::received}) log->add(listener);
    auto story = DialogueDatabaseController::instance();
    // A day with a single quest, whose After names the quest it follows. The quest is returned so
    // that the test can see what the merge does to it.
    auto addDay = [&](int number, const std::string& name, const std::string& after) {
        Ref<DialogueDatabase> day = new DialogueDatabase;
        auto quest = day->items.emplace_back(std::make_shared<parlivo::Quest>());
        quest->name = name;
        quest->location = number;
        parlivo::Field::setValue(quest->fields, "After", after);
        story->mergeDay(day);
        return quest;
    };
    addDay(1, "pier", "");
    auto last = addDay(2, "sign", "pier");
    // Day 3 with the garden never comes. The tower then has to follow the sign, the last quest
    // that is there.
    addDay(4, "tower", "garden");
    // Both logs outlive this test, and the listener holds a reference to its local counter.
    for (auto* log : {&DebugConsole::logMessageReceivedThreaded, &Log::received}) log->remove(listener);
    ASSERT_EQ(last->outTransitions.size(), 1u);
    EXPECT_EQ(last->outTransitions[0]->dst, "tower");
    // Both logs are counted together, so the gap must be reported once and not once per log.
    EXPECT_EQ(errors, 1);
}

}
