/*
 * Measures how long a frame of the map editor takes while a brush paints. The benchmark opens the
 * editor's scene, chooses a ware for each row and drives the brush through simulated input: press,
 * drag from place to place, release. Only the frame after each drag is timed; the mean and the
 * slowest of them are reported.
 */
#include "benchmarks/MainThreadClock.h"
#include "benchmarks/WithPicture.h"
#include "engine/assets/Bundle.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/scene/Scenes.h"
#include "tests/support/TestGame.h"
#include "tools/editor/MapEditor.h"

#include <benchmark/benchmark.h>

namespace game {

namespace {

// A brush goes over a board of 9 x 9, with another ware in each row, to the next place in each frame.
void paintTheBoard(benchmark::State& state) {
    EditorDesk::levels = "content/levels";
    EditorDesk::firstLevel = 60;
    TestGame game{withPicture()};
    Bundle::open(withPicture().content + "/bundles/tools");
    Scenes::load("mapEditor");
    game.frames(10);
    auto editor = Scenes::find<MapEditor>();
    double slowest = 0, all = 0;
    int frames = 0;
    for (auto _ : state) {
        // Eight wares paint rows 0 to 7, which makes 72 timed frames in one run and 288 in all
        // four.
        for (int y = 0; const char* ware : {"bv_box1", "bv_chain1", "bv_ice2", "redBlock", "wall up",
                                            "bv_plague", "spawn", "randomBlock"}) {
            editor->choose(ware);
            // The press and the first drag fall on the same place, and no frame passes between
            // them, so the first timed frame carries both.
            Input::simulate().press(editor->board->pointOf({0, y}));
            for (int x = 0; x < 9; ++x) {
                Input::simulate().drag(editor->board->pointOf({x, y}));
                double before = mainThreadSeconds();
                game.frames(1);
                double took = mainThreadSeconds() - before;
                slowest = std::max(slowest, took);
                all += took;
                ++frames;
            }
            Input::simulate().release();
            // Two untimed frames let the end of the stroke pass before the next ware is chosen.
            game.frames(2);
            ++y;
        }
    }
    state.counters["frame ms"] = all / frames * 1000;
    state.counters["slowest ms"] = slowest * 1000;
}
BENCHMARK(paintTheBoard)->Unit(benchmark::kMillisecond)->Iterations(4);

}

}
