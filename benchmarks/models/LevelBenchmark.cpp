// A level of the largest size, 55 x 45 positions, from its JSON text.
#include "models/ingame/InGameModelFixes.h"
#include "models/ingame/InGameModelJsonStrategy.h"
#include "models/ingame/LevelText.h"
#include "tests/support/TestGame.h"

#include <benchmark/benchmark.h>

namespace game {

// Measures parsing a level's JSON, building the level from it and applying the load-time fixes.
// The board is drawn as text and turned into JSON once, before the loop, so that work isn't timed.
static void readLargestLevel(benchmark::State& state) {
    TestGame game;
    std::string picture = "name: Sea\nmoves: 30\ngoals: bv_box1 9\ncolours: red green blue yellow\nboard:\n";
    for (int row = 0; row < InGameModel::gridHeightMax; ++row) {
        // Every fifth position along a row is a 1, moved by one from row to row: row 0 has them at
        // columns 0, 5, 10, row 1 at 4, 9, 14.
        for (int column = 0; column < InGameModel::gridWidthMax; ++column)
            picture += (row + column) % 5 ? " o" : " 1";
        picture += '\n';
    }
    std::vector<LevelText::Problem> errors;
    std::string text = InGameModelJsonStrategy::write(*LevelText::read(picture, errors)).toString();
    for (auto _ : state) {
        auto level = InGameModelJsonStrategy::read(JSONNode::parse(text));
        InGameModelFixController::fix(InGameModelFixController::loadTimeFixes(), *level);
        benchmark::DoNotOptimize(level);
    }
}
BENCHMARK(readLargestLevel)->Unit(benchmark::kMillisecond);

}
