/*
 * Checks what the story remembers and how it is read back: Lua variables and relations, watchers,
 * saved data, quest states, conditions and the tags in texts. Most of it goes through the shared
 * Lua tables, which DialogueLua writes and which conditions, tags and the save data read. Tests
 * that compare whole tables or quest lists therefore empty them first with initializeTables.
 */
#include "dialogue/DialogueLua.h"
#include "dialogue/LuaWatchers.h"
#include "dialogue/PersistentDataManager.h"
#include "dialogue/database/Condition.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/lines/FormattedText.h"
#include "tests/support/TestGame.h"

namespace game {

TEST(Lua, seesWhatTheStoryKnows) {
    TestGame game;
    DialogueLua::setVariable("The \"old\" doll", "it's \"bought\"\\");
    EXPECT_EQ(DialogueLua::getVariable("The \"old\" doll"), "it's \"bought\"\\");
    // In the table each space and quote of the name has become an underscore, so a space next to a
    // quote gives two.
    EXPECT_TRUE(Lua::isTrue("Variable.The__old__doll ~= nil"));
    // A blank condition holds, while one that can't be parsed counts as false and does not stop
    // the game.
    EXPECT_TRUE(Lua::isTrue("  "));
    EXPECT_FALSE(Lua::isTrue("this is no Lua"));
    EXPECT_EQ(Lua::run("return 1 + 2").asInt(), 3);
    EXPECT_EQ(Lua::run("return nil").asString(), "");

    Lua::run("ann = {Name = 'Ann'} bo = {Name = 'Bo'} IncRelationship(ann, bo, 'likes', 2) "
             "DecRelationship(ann, bo, 'likes', 0.5) SetStatus(ann, bo, 'met')");
    // Relations have a direction. From ann to bo it is 2 - 0.5 = 1.5 and "met"; from bo to ann
    // nothing was set, which gives 0 and an empty text.
    EXPECT_EQ(Lua::run("return GetRelationship(ann, bo, 'likes') .. GetStatus(ann, bo) .. "
                       "GetRelationship(bo, ann, 'likes') .. GetStatus(bo, ann)")
                  .asString(),
              "1.5met0");

    int told = 0;
    LuaWatchers watchers;
    watchers.addObserver("Variable.boots", LuaWatchFrequency::EveryUpdate, [&](auto&, auto& value) {
        EXPECT_EQ(value, "3");
        ++told;
    });
    // Nothing has changed since the observer was added, so it is not called. After the variable is
    // set, the notification of the other frequency passes it by, the next one tells it 3, and the
    // last finds no change: one call in all.
    watchers.notifyObservers(LuaWatchFrequency::EveryUpdate);
    DialogueLua::setVariable("boots", 3);
    watchers.notifyObservers(LuaWatchFrequency::EndOfConversation);
    watchers.notifyObservers(LuaWatchFrequency::EveryUpdate);
    watchers.notifyObservers(LuaWatchFrequency::EveryUpdate);
    EXPECT_EQ(told, 1);
}

TEST(PersistentData, comesBackAsItWas) {
    TestGame game;
    // The first text holds quotes, a line break, the separator of the saved entries and something
    // that looks like an assignment to x. If it were not escaped, loading would split it and
    // overwrite x.
    Value values[] = {"a \"b\"\n\\n; Variable[\"x\"]=1; ", 2.5, 3.0000001, -7, true, false, ""};
    for (size_t i = 0; i < std::size(values); ++i)
        DialogueLua::setVariable("v" + std::to_string(i), values[i]);
    std::string data = PersistentDataManager::getSaveData();
    // Fractions are written with seven decimals, but 3.0000001 comes out as the whole number 3.
    EXPECT_NE(data.find("Variable[\"v1\"]=2.5000000; Variable[\"v2\"]=3; "), data.npos) << data;

    // Emptied so that the values below can come from the data alone. A variable that the data
    // doesn't name, such as x, keeps its value.
    DialogueLua::initializeTables();
    DialogueLua::setVariable("x", "stays");
    // The appended entries show what is accepted: a call is no value and is dropped, 1e3 is read
    // as 1000, and an entry that is cut off is ignored.
    PersistentDataManager::applySaveData(data +
                                         "Variable[\"bad\"]=os.exit(); Variable[\"w\"]=1e3; Variable[\"cut");
    // Although x was set first it comes last, so the order follows the names and equal states give
    // equal data.
    EXPECT_EQ(PersistentDataManager::getSaveData(),
              data + "Variable[\"w\"]=1000; Variable[\"x\"]=\"stays\"; ");
}

TEST(QuestLog, onlyGoesForward) {
    TestGame game;
    DialogueLua::initializeTables();
    QuestLog::addQuest("pier", "Planks");
    // A refused step leaves the state as it was: Success does not return to Active, and
    // BuildingInProcess does not turn into Failure.
    struct {
        QuestState wanted, is;
    } steps[] = {{QuestState::Active, QuestState::Active},
                 {QuestState::Success, QuestState::Success},
                 {QuestState::Active, QuestState::Success},
                 {QuestState::BuildingInProcess, QuestState::BuildingInProcess},
                 {QuestState::Failure, QuestState::BuildingInProcess},
                 {QuestState::Abandoned, QuestState::Abandoned}};
    for (auto [wanted, is] : steps) {
        QuestLog::setQuestState("pier", wanted);
        EXPECT_EQ(QuestLog::getQuestState("pier"), is);
    }
    EXPECT_EQ(QuestLog::getQuestState("unknown"), QuestState::Unassigned);
    // States are bits, so a mask may ask for several at once.
    EXPECT_EQ(QuestLog::getAllQuests(int(QuestState::Abandoned)), std::vector<std::string>{"pier"});

    Condition condition;
    condition.parseJson(R"(["Item.pier.State == 'Abandoned'", "1 < 2"])");
    EXPECT_TRUE(condition.isTrue());
    // The state has to be one of those in the mask, in addition to the Lua conditions. Abandoned
    // is in the first mask and not in the second.
    condition.questConditions = {{"pier", int(QuestState::Active) | int(QuestState::Abandoned)}};
    EXPECT_TRUE(condition.isTrue());
    condition.questConditions[0].questState = int(QuestState::Active);
    EXPECT_FALSE(condition.isTrue());
    EXPECT_EQ(condition.toJson().childs().size(), 2u);
}

TEST(FormattedText, readsTagsOnce) {
    TestGame game;
    // The value looks like tags itself. It must come out as text, so what is filled in is not read
    // again.
    DialogueLua::setVariable("name", "[f]|<b>[pic=3]");
    DialogueLua::setVariable("who", "name");
    DialogueLua::setVariable("mood", 2);
    // The first emphasis becomes bold and red. The second is left as it is, which is why em2 adds
    // no markup below.
    auto style = DialogueDatabaseController::instance()->masterDatabase()->emphasisSettings.begin();
    *style = {.color = {1, 0, 0}, .bold = true};

    // Tags ignore case and spaces around the name, and inner ones are filled in first: who gives
    // name, which gives its value. A bar in the line breaks it but stays in a value, where "<" is
    // also replaced so that it can't open markup. An unclosed bracket stays as written.
    std::pair<const char*, const char*> texts[] = {
        {"Hi, [var= name ]!|Bye.", "Hi, [f]|‹b>[pic=3]!\nBye."},
        {"[VAR=[var=who]]", "[f]|‹b>[pic=3]"},
        {"[lua(1 + 2)] [lua(return Variable[\"mood\"] + [var=mood])]", "3 4"},
        {"[lua([var=name] == nil)]", "false"},
        {"a [em1]red[/em1] [em2]plain[/em2]", "a <b><color=#ff0000>red</color></b> plain"},
        {"[well? [a]no[b]", "[well? no[b]"},
    };
    for (auto [raw, text] : texts) {
        EXPECT_EQ(FormattedText::parse(raw).text, text);
        EXPECT_FALSE(FormattedText::parse(raw).forceMenu) << "a value is no tag";
    }

    // Here variables and bars are replaced while the other tags stay as they are. The last one
    // asks for a variable whose name is a Lua tag, finds none and leaves nothing.
    EXPECT_EQ(FormattedText::fillIn("[lua(1 + 2)]|[f] [var=mood] [var=[lua('mood')]]."),
              "[lua(1 + 2)]\n[f] 2 .")
        << "no line of a talk";

    // Here pica takes the number from the variable mood, which is 2, and picc names a variable
    // that was never set, which gives 0. All tags vanish from the text.
    auto said = FormattedText::parse("[pic=3][pica=mood][picc=nobody][f][a][position 2][var=?island]Ahoy");
    EXPECT_EQ(said.text, "Ahoy");
    EXPECT_EQ(said.pic, 3);
    EXPECT_EQ(said.picActor, 2);
    EXPECT_EQ(said.picConversant, 0);
    EXPECT_TRUE(said.forceMenu && said.italic);
    EXPECT_EQ(said.position, 2);
    EXPECT_EQ(said.variableInputPrompt, "island");

    // With false the markup is left out of the text, and the emphasis is handed over separately.
    auto plain = FormattedText::parse("[em1]red[/em1]", false);
    EXPECT_EQ(plain.text, "red");
    ASSERT_EQ(plain.emphases.size(), 1u);
    EXPECT_TRUE(plain.emphases[0].bold);
}

}
