/*
 * Times the mixing of many sounds, all opened from one clip that is built in memory, into a buffer
 * of one second.
 */
#include "engine/assets/WaveFile.h"
#include "engine/device/SoundMix.h"
#include "tests/support/TestEngine.h"

#include <benchmark/benchmark.h>

namespace engine {

// A second of 32 sounds at once.
static void mix32Sounds(benchmark::State& state) {
    TestEngine engine;
    Bytes file = WaveFile::header(1, SoundReader::rate);
    for (int i = 0; i < SoundReader::rate; i++) file.insert(file.end(), {uint8_t(i), 8});
    auto clip = AudioClip::fromFile(file);
    SoundMix mix;
    // Each sound has a kind of its own and loops, so all 32 go on however often the buffer is
    // filled.
    for (int i = 0; i < 32; i++)
        mix.play(SoundReader::open(*clip), {.kind = std::to_string(i), .volume = 0.05f, .loop = true});
    std::vector<SoundFrame> second(SoundReader::rate);
    for (auto _ : state) mix.read(second);
}
BENCHMARK(mix32Sounds)->Unit(benchmark::kMillisecond);

}
