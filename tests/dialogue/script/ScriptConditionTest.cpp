/*
 * Turns conditions of the story's language into Lua and runs them against a remembered state of
 * two variables, two quests and two ended levels. The first list must hold, the second must not,
 * and neither may leave a problem in the notes.
 */
#include "dialogue/script/ScriptCondition.h"

#include "core/eventbus/GameEvents.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/LastLevel.h"
#include "engine/libs/Script.h"
#include "level/Events.h"
#include "tests/support/TestGame.h"

namespace game {

TEST(ScriptCondition, asksWhatTheStoryRemembersHowFarQuestsAreAndHowTheLastLevelEnded) {
    TestGame game;
    ComponentProvider::registerInSingleScope<GameEventManager>();
    LastLevel().make();
    Script::run("Variable = {} Item = {pier = {State = \"FinalState\"}, hut = {State = \"Active\"}}");
    DialogueLua::setVariable("doll", "bought");
    DialogueLua::setVariable("boots", 3);
    notify(LevelLost{});
    // Comes after the loss, so the win is the last end: "level won" holds and "level lost" does
    // not.
    notify(LevelWon{});
    game.frames(10); // each event takes its time

    std::vector<StoryScript::Problem> problems;
    std::vector<StoryScript::Mention> mentions;
    ScriptNotes notes(problems, mentions);
    auto holds = [&](const std::string& condition) {
        return Script::run("return " + ScriptCondition::toLua(condition, 1, notes)).to<bool>();
    };
    for (auto condition : {"doll = bought", "boots > 2", "boots = 3", "theory is unknown", "not boots > 3",
                           "pier is done", "level won", "hut is done or doll = bought and boots < 4"})
        EXPECT_TRUE(holds(condition)) << condition;
    // Nothing sets theory, so comparing it with a word or with a number must give false, not an
    // error about a missing value.
    for (auto condition :
         {"doll = promised", "boots > 3", "doll is unknown", "theory = circles", "theory > 0", "hut is done",
          "level lost", "not doll = bought", "doll = bought and hut is done"})
        EXPECT_FALSE(holds(condition)) << condition;
    EXPECT_TRUE(problems.empty());
}

}
