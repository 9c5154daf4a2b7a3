/*
 * Times two stages of loading from a pack that the benchmark writes itself: opening the pack, and
 * bringing a whole scene out of it. The helper class fills a temporary folder on construction and
 * deletes it on destruction, so it must outlive each engine or pack that reads from there. Both
 * benchmarks build it once, outside the timed loop.
 */
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/assets/PackWriter.h"
#include "engine/scene/Scenes.h"

#include <benchmark/benchmark.h>
#include <filesystem>

namespace engine {

namespace {

using Map = Data::Map;
using List = Data::List;

// A lobby of 2,000 nodes: things in the world and widgets, each with two or three components and their fields.
class PackedLobby {
public:
    PackedLobby() {
        std::filesystem::create_directories(folder);
        PackWriter out(folder + "/resources.pack", "resources");
        for (int i = 0; i < 3000; ++i) {
            std::string name = "ui/picture_" + std::to_string(i);
            out.add({name + ".svg", "Sprite",
                     Map{{"rect", List{0, 0, 64, 64}}, {"texture", AssetLink{"ui/ui"}}}});
        }
        out.add({"ui/ui.texture", "Texture", Map{{"width", 512}, {"height", 512}}, Bytes(512 * 512 * 4)});
        List groups;
        // 100 groups with 19 children each make the 2,000 nodes. The number runs on across groups,
        // so the children's names are unique.
        for (int i = 0, number = 0; i < 100; ++i) {
            List children;
            for (int j = 0; j < 19; ++j) children.push_back(node(++number, j % 2));
            groups.push_back(Map{{"node", "Group"}, {"position", List{i, 2 * i, 0}}, {"children", children}});
        }
        out.add({"Lobby.scene", "Scene", Map{{"nodes", groups}}});
        out.finish();
    }
    ~PackedLobby() { std::filesystem::remove_all(folder); }

    Options options() const {
        Options options = Options::test();
        options.content = folder;
        return options;
    }

private:
    static Data node(int number, bool isWidget) {
        // The scene refers to only 300 of the 3,000 pictures, so each of those is shared by
        // several nodes, while the rest just make the pack's index longer.
        AssetLink picture{"ui/picture_" + std::to_string(number % 300)};
        Map parts{
            {"SpriteRenderer", Map{{"sprite", picture}, {"sortingOrder", number}, {"colour", "#ffee80"}}},
            {"BoxCollider", Map{{"size", List{2, 1}}}}};
        // A widget gets a wholly different set of parts; nothing of the one above is kept. With 19
        // children, nine in each group are widgets.
        if (isWidget)
            parts = {{"UiRect", Map{{"anchorMin", List{0, 0}},
                                    {"anchorMax", List{1, 1}},
                                    {"anchoredPosition", List{10, number}}}},
                     {"Image", Map{{"sprite", picture}, {"sliced", true}}},
                     {"Button",
                      Map{{"onClick", List{Map{{"target", List{number, 2}}, {"operation", "Nothing"}}}}}}};
        return Map{{"node", "Thing " + std::to_string(number)},
                   {"position", List{number, 1.5, 0}},
                   {"parts", parts}};
    }

    // The process id keeps two runs at the same time from writing to, or deleting, each other's
    // folder.
    std::string folder = "/tmp/loading_benchmark_" + std::to_string(getpid());
};

void loadSceneOf2000Nodes(benchmark::State& state) {
    PackedLobby lobby;
    for (auto _ : state) {
        state.PauseTiming();
        // A new engine for each iteration, so that nothing loaded before can shorten the next
        // load. Its start and its end both lie outside the measured time.
        std::optional<Engine> engine(lobby.options());
        state.ResumeTiming();
        SceneLoad load = Scenes::load("Lobby");
        while (!load.done()) engine->step(1 / 60.0);
        state.PauseTiming();
        engine.reset();
        state.ResumeTiming();
    }
}

void openBundleOf3000Assets(benchmark::State& state) {
    PackedLobby lobby;
    // The pack is closed again at the end of each pass, so the time covers both opening and
    // closing.
    for (auto _ : state) Pack pack(lobby.options().content + "/resources.pack");
}

}

BENCHMARK(loadSceneOf2000Nodes)->Unit(benchmark::kMillisecond);
BENCHMARK(openBundleOf3000Assets)->Unit(benchmark::kMillisecond);

}
