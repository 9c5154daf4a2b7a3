#include "engine/assets/WaveFile.h"
#include "engine/base/Maths.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "packer/Form.h"
#include "packer/Harmony.h"
#include "packer/Instruments.h"
#include "packer/Kinds.h"
#include "packer/Loudness.h"
#include "packer/Vorbis.h"

namespace packer {

namespace {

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

// The higher the pitch, the brighter: the sea is dark, a hiss is bright.
double softNoise(double turns) {
    auto at = [](double step) { return engine::Random(uint64_t(step) + 1).range(-1.0, 1.0); };
    double step = std::floor(turns), share = turns - step;
    return at(step) + (at(step + 1) - at(step)) * share * share * (3 - 2 * share);
}

using Wave = double (*)(double turns, engine::Random& random);
const std::vector<std::string> waveNames{"Sine", "Triangle", "Square", "Noise"};
constexpr Wave waves[] = {
    [](double turns, engine::Random&) { return std::sin(turns * 2 * double(engine::pi)); },
    [](double turns, engine::Random&) { return 4 * std::abs(turns - std::floor(turns + 0.75) + 0.25) - 1; },
    [](double turns, engine::Random&) { return turns - std::floor(turns) < 0.5 ? 1.0 : -1.0; },
    [](double turns, engine::Random& random) {
        return turns > 0 ? softNoise(turns) : random.range(-1.0, 1.0);
    },
};

void add(Samples& samples, double at, const Samples& more, double volume) {
    auto first = size_t(at * sampleRate);
    if (samples.size() < first + more.size()) samples.resize(first + more.size());
    for (size_t i = 0; i < more.size(); ++i) samples[first + i] += more[i] * volume;
}

// "marimba c5" or "hands b", as in a score.
void playInstrument(Work& work, const Form& note, Samples& samples) {
    auto words = engine::Text::split(note.text("play"), " ");
    const Place& place = note.find("play")->place;
    auto instrument = std::ranges::find(Instruments::names(), words[0]);
    if (words.size() != 2 || instrument == Instruments::names().end())
        return work.error(place, "play: wanted an instrument (" +
                                     engine::Text::join(Instruments::names(), ", ") +
                                     ") and its note, like marimba c5");
    auto number = size_t(instrument - Instruments::names().begin());
    Instruments::Tone tone{.seconds = note.number("seconds", 1)};
    if (Instruments::isDrum(number) && words[1].size() == 1 &&
        Instruments::hits().find(words[1][0]) != std::string::npos)
        tone.hit = words[1][0];
    else if (auto pitch = Harmony::note(words[1]); pitch && Instruments::has(number, *pitch))
        tone.pitch = *pitch;
    else
        return work.error(place, "the " + words[0] + " doesn't have " + words[1]);
    Samples sound = Instruments().play(number, tone);
    if (auto end = size_t(std::clamp(tone.seconds, 0.02, 60.0) * sampleRate); end < sound.size()) {
        sound.resize(end); // glass rings longer than an effect should
        for (size_t i = 0; i < end / 2; i++) sound[end - 1 - i] *= float(i) / float(end / 2);
    }
    add(samples, std::clamp(note.number("at", 0), 0.0, 600.0), sound, note.number("volume", 0.5));
}

void play(Work& work, const Source& source, Samples& samples) {
    Form note(work, source, {"at", "seconds", "wave", "pitch", "volume", "play"});
    if (note.find("play")) return playInstrument(work, note, samples);
    Wave wave = waves[note.choice("wave", waveNames)];
    Run pitch = Run::read(note, "pitch"), volume = Run::read(note, "volume");
    double at = note.number("at", 0), seconds = note.number("seconds", 0);
    if (!(at >= 0 && seconds > 0 && at + seconds < 600))
        return work.error(source.place, "a note lasts more than 0 seconds, and ends within 10 minutes");

    auto first = size_t(at * sampleRate), count = size_t(seconds * sampleRate);
    if (samples.size() < first + count) samples.resize(first + count);
    engine::Random random(first + 1);
    double turns = 0, edge = 0.002 * sampleRate; // softened, so that it doesn't click
    for (size_t i = 0; i < count; ++i) {
        double share = double(i) / double(count);
        double rim = std::min({1.0, double(i) / edge, double(count - i) / edge});
        samples[first + i] += wave(turns, random) * volume.at(share) * rim;
        turns += pitch.at(share) / sampleRate;
    }
}

Bytes waveFile(const Samples& samples) {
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
    Form form(work, source, {"sound", "heard", "notes"});
    Samples samples;
    for (const Source& note : form.list("notes")) play(work, note, samples);
    double given = samples.empty() ? Loudness::silence : Loudness(samples, samples).loudest();
    if (given <= Loudness::silence) return work.error(source.place, "a sound has notes that can be heard");
    // The volumes of the notes only say how they stand to each other: all sounds of a kind are equally loud.
    constexpr double loudness[] = {-18, -24, -14, -33};
    double missing =
        loudness[form.choice("heard", {"now and then", "often", "as a great moment", "in passing"})] - given;
    for (float& sample : samples) sample *= std::pow(10, missing / 20);
    while (std::abs(samples.back()) < 0.002) samples.pop_back(); // nobody hears the rest
    for (size_t i = 0, fade = std::min<size_t>(samples.size() / 4, 2000); i < fade; i++)
        samples[samples.size() - 1 - i] *= float(i) / float(fade);
    constexpr size_t most = sampleRate * 6 / 10; // a short one is decoded once and kept
    work.assets.push_back({work.path, "AudioClip", Data(),
                           samples.size() > most ? encodeVorbis({samples, samples}) : waveFile(samples)});
}

}
