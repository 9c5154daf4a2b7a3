/*
 * Measures two costs of the story's scripts: answering a thousand conditions, and taking in a
 * dialogue database from the built-in content. Each benchmark has an engine of its own, the second
 * with the content folder beside the executable. Both check their result after the loop and report
 * an error if it doesn't fit, so that a quick failure isn't taken for a good time.
 */
#include "dialogue/DialogueLua.h"
#include "dialogue/database/DatabaseLua.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/assets/FieldReader.h"

#include <benchmark/benchmark.h>
#include <filesystem>

namespace game {

using parlivo::DialogueDatabase;

namespace {

Options withContent() {
    Options options = Options::test();
    options.content = std::filesystem::canonical("/proc/self/exe").replace_filename("content");
    return options;
}

// As scripts of the story ask them, each with another text.
void thousandConditions(benchmark::State& state) {
    Engine engine(Options::test());
    DialogueLua::setVariable("boots", 3);
    DialogueLua::setQuestField("pier", "State", "Active");
    std::vector<std::string> conditions;
    for (int i = 0; i < 1000; ++i)
        conditions.push_back("(tonumber(Variable[\"boots\"]) or 0) < " + std::to_string(i) +
                             " and Item[\"pier\"].State == \"Active\"");
    int hold = 0;
    for (auto _ : state) hold = int(std::ranges::count_if(conditions, Lua::isTrue));
    // Boots is 3, so the comparison holds for 4 to 999, which are 996 texts, and the quest's state
    // is true for all of them.
    if (hold != 996) state.SkipWithError("the conditions were answered wrongly");
}
BENCHMARK(thousandConditions)->Unit(benchmark::kMillisecond);

// A day as it ships is read, joined to a story, and shown to its scripts. Told for 300 lines.
void readAndJoin300Lines(benchmark::State& state) {
    Engine engine(withContent());
    DialogueDatabaseController::instance();
    auto pack = Assets::builtIn()->pack();
    auto& assets = pack->assets();
    auto isDay = [](auto& asset) { return asset.type == Type::of<DialogueDatabase>().fullName(); };
    // Takes the first asset of the database type; its position also finds its fields.
    size_t place = size_t(std::ranges::find_if(assets, isDay) - assets.begin());
    size_t lines = 0;
    for (auto _ : state) {
        // Clears what the round before left in the tables. The clock starts only after this.
        DialogueLua::initializeTables();
        DialogueDatabase story, day;
        auto start = std::chrono::steady_clock::now();
        engine::FieldReader(*Assets::builtIn()).fill(day, Type::of(day), pack->fields(place));
        day.onLoaded();
        day.deleteEmptyFields();
        story.add(day);
        DatabaseLua::add(day);
        std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
        // Counted after the clock has stopped, and only entries that have text.
        lines = 0;
        for (auto& conversation : day.conversations)
            for (auto& entry : conversation->dialogueEntries) lines += !entry->dialogueText().empty();
        // Scales the time to 300 lines: 12 ms for 200 lines are reported as 18 ms. The maximum
        // avoids a division by zero when no line has text.
        state.SetIterationTime(time.count() * 300 / double(std::max<size_t>(lines, 1)));
    }
    if (lines < 50) state.SkipWithError("there is no day");
}
BENCHMARK(readAndJoin300Lines)->UseManualTime()->Unit(benchmark::kMillisecond);

}

}
