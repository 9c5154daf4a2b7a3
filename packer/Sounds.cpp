#include "engine/assets/WaveFile.h"
#include "engine/base/Maths.h"
#include "engine/base/Random.h"
#include "packer/Form.h"
#include "packer/Kinds.h"

namespace packer {

namespace {

constexpr int rate = 44100;

// A value that runs evenly from the first number to the last; a single one stays.
struct Run {
    double from, to;

    static Run read(const Form& note, std::string_view key) {
        auto* source = note.find(key);
        if (!source || source->kind == Source::Kind::List) {
            auto pair = note.numbers(key, {0, 0});
            return {pair[0], pair[1]};
        }
        double value = note.number(key, 0);
        return {value, value};
    }
    double at(double share) const { return from + (to - from) * share; }
};

using Wave = double (*)(double turns, engine::Random& random);
const std::vector<std::string> waveNames{"Sine", "Triangle", "Square", "Noise"};
constexpr Wave waves[] = {
    [](double turns, engine::Random&) { return std::sin(turns * 2 * double(engine::pi)); },
    [](double turns, engine::Random&) { return 4 * std::abs(turns - std::floor(turns + 0.75) + 0.25) - 1; },
    [](double turns, engine::Random&) { return turns - std::floor(turns) < 0.5 ? 1.0 : -1.0; },
    [](double, engine::Random& random) { return random.range(-1.0, 1.0); },
};

void play(Work& work, const Source& source, std::vector<double>& samples) {
    Form note(work, source, {"at", "seconds", "wave", "pitch", "volume"});
    Wave wave = waves[note.choice("wave", waveNames)];
    Run pitch = Run::read(note, "pitch"), volume = Run::read(note, "volume");
    double at = note.number("at", 0), seconds = note.number("seconds", 0);
    if (!(at >= 0 && seconds > 0 && at + seconds < 600))
        return work.error(source.place, "a note lasts more than 0 seconds, and ends within 10 minutes");

    auto first = size_t(at * rate), count = size_t(seconds * rate);
    if (samples.size() < first + count) samples.resize(first + count);
    engine::Random random(first + 1);
    double turns = 0, edge = 0.002 * rate; // softened, so that it doesn't click
    for (size_t i = 0; i < count; ++i) {
        double share = double(i) / double(count);
        double rim = std::min({1.0, double(i) / edge, double(count - i) / edge});
        samples[first + i] += wave(turns, random) * volume.at(share) * rim;
        turns += pitch.at(share) / rate;
    }
}

Bytes waveFile(const std::vector<double>& samples) {
    Bytes file = engine::WaveFile::header(1, samples.size());
    for (double value : samples) {
        auto sample = uint16_t(engine::WaveFile::sample(value));
        file.insert(file.end(), {uint8_t(sample), uint8_t(sample >> 8)});
    }
    return file;
}

}

void packWrittenSound(Work& work) {
    Source source = work.readOwn("sound");
    Form form(work, source, {"sound", "notes"});
    std::vector<double> samples;
    for (const Source& note : form.list("notes")) play(work, note, samples);
    if (samples.empty()) work.error(source.place, "a sound has notes");
    work.assets.push_back({work.path, "AudioClip", Data(), waveFile(samples)});
}

}
