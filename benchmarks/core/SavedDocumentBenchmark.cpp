// What it costs that a saved document has a checksum and a copy: the same text saved as a plain file, and as a document.
#include "core/files/FileWriter.h"
#include "core/files/SavedDocument.h"
#include "core/util/Crc32.h"
#include "engine/device/Device.h"
#include "tests/support/TestGame.h"

#include <benchmark/benchmark.h>

namespace game {

// As large as the progress of a player who has won 3,000 levels.
static JSONNode makeDocument() {
    JSONClass levels;
    for (int level = 1; level <= 3000; level++) {
        JSONClass state;
        state["state"] = 3;
        levels[std::to_string(level)] = state;
    }
    return levels;
}

static void savePlainFile(benchmark::State& state) {
    TestGame game;
    JSONNode document = makeDocument();
    for (auto _ : state) FileWriter::writeNow(Device::dataFolder() / "plain", document.toString());
}
BENCHMARK(savePlainFile)->Unit(benchmark::kMillisecond)->UseRealTime();

static void saveDocument(benchmark::State& state) {
    TestGame game;
    JSONNode document = makeDocument();
    for (auto _ : state) {
        SavedDocument::write(Device::dataFolder() / "document", document);
        FileWriter::finish();
    }
}
BENCHMARK(saveDocument)->Unit(benchmark::kMillisecond)->UseRealTime();

static void checksumOfDocument(benchmark::State& state) {
    std::string text = makeDocument().toString();
    for (auto _ : state)
        benchmark::DoNotOptimize(
            Crc32::compute({reinterpret_cast<const uint8_t*>(text.data()), text.size()}));
}
BENCHMARK(checksumOfDocument)->Unit(benchmark::kMillisecond);

}
