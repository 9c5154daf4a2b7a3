// The JSON tree beside a widely used library, on the same level document.
#include "core/json/JSONNode.h"

#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

namespace game {

// Cells are laid out nine to a row. Cell 20 gets column 2, row 2, the mossy view because 4 divides
// it, 6 in its cell stack, 120 and 140 in its block stack, chance 0, and is hidden because 5
// divides it.
static JSONClass makeLevel(int cells) {
    JSONClass level;
    level["name"] = "level_17";
    level["gridWidth"] = 9;
    level["isAdaptivityEnabled"] = false;
    // The cells are added through this handle and never assigned back, so it must share its array
    // with the level.
    JSONArray positions = level["cellPositions"].asArray();
    for (int i = 0; i < cells; i++) {
        JSONClass position;
        position["id"] = i;
        position["column"] = i % 9;
        position["row"] = i / 9;
        position["view"] = i % 4 ? "grass" : "stone_with_moss";
        position["cellStack"][0] = i % 7;
        position["blockStack"][0] = 100 + i % 30;
        position["blockStack"][1] = 140;
        position["chance"] = i % 10 * 0.1;
        position["isHidden"] = i % 5 == 0;
        positions.add(position);
    }
    return level;
}

// Built at the first call and then kept, so all benchmarks here read the same text of 7,000 cells.
static const std::string& levelText() {
    static const std::string text = [] {
        std::string text = makeLevel(7000).toString();
        return text;
    }();
    return text;
}

static void parseAndWriteLevel(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(JSONNode::parse(levelText()).toString());
    // Counts the text that is read, not the text written back.
    state.SetBytesProcessed(state.iterations() * levelText().size());
}
BENCHMARK(parseAndWriteLevel)->Unit(benchmark::kMillisecond);

static void parseAndWriteLevelWithNlohmann(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(nlohmann::json::parse(levelText()).dump());
    state.SetBytesProcessed(state.iterations() * levelText().size());
}
BENCHMARK(parseAndWriteLevelWithNlohmann)->Unit(benchmark::kMillisecond);

static void parseLevel(benchmark::State& state) {
    // DoNotOptimize keeps the compiler from dropping a result that nobody uses. Beside
    // parseAndWriteLevel, this shows how much of the time is writing.
    for (auto _ : state) benchmark::DoNotOptimize(JSONNode::parse(levelText()));
}
BENCHMARK(parseLevel)->Unit(benchmark::kMillisecond);

static void parseLevelWithNlohmann(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(nlohmann::json::parse(levelText()));
}
BENCHMARK(parseLevelWithNlohmann)->Unit(benchmark::kMillisecond);

static void readMembers(benchmark::State& state) {
    // Parsed before the loop, so only the lookups are timed: three by name and one by index for
    // each cell. Cell 20 adds 2 + 140 + 1 = 143 to the sum.
    JSONNode level = JSONNode::parse(levelText());
    for (auto _ : state) {
        int sum = 0;
        for (const JSONNode& position : level["cellPositions"].childs())
            sum += position["column"].asInt() + position["blockStack"][1].asInt() +
                   position["isHidden"].asBool();
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(readMembers)->Unit(benchmark::kMillisecond);

}
