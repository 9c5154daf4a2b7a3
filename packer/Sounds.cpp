/*
 * Makes a sound effect out of written notes, which are plain waves, sung vowels or tones of the
 * instruments. The notes are mixed into one stereo buffer that grows as needed; then the room's
 * echo is added, the loudness measured and corrected, and the quiet end cut off. The measuring has
 * to follow the echo, which adds to the loudness, and the cutting has to follow the correction,
 * because its threshold is meant for the final volume. A note with a mistake is reported to the
 * work and adds nothing that can be heard.
 */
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
        // A missing field goes the way of a list, with {0, 0} to fall back on.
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
    // The value depends on the number of the step alone, so the noise needs no memory and is the
    // same each time. Between two steps the curve share² * (3 - 2 * share) starts and ends level,
    // which avoids kinks. A pitch of 8000 means 8000 such steps a second.
    auto at = [](double step) { return engine::Random(uint64_t(step) + 1).range(-1.0, 1.0); };
    double step = std::floor(turns), share = turns - step;
    return at(step) + (at(step + 1) - at(step)) * share * share * (3 - 2 * share);
}

using Wave = double (*)(double turns);
// Names and waves stand in the same order, because the index of the chosen name picks the wave.
// play() also relies on the noise being number 3.
const std::vector<std::string> waveNames{"Sine", "Triangle", "Square", "Noise"};
constexpr Wave waves[] = {
    [](double turns) { return std::sin(turns * 2 * double(engine::pi)); },
    [](double turns) { return 4 * std::abs(turns - std::floor(turns + 0.75) + 0.25) - 1; },
    [](double turns) { return turns - std::floor(turns) < 0.5 ? 1.0 : -1.0; },
    [](double turns) { return softNoise(turns); },
};

// Mixes `more` in from the second `at` on. The sound is lengthened with silence where it is too
// short, so notes may come in any order and overlap.
void add(StereoSound& sound, double at, const StereoSound& more, double volume) {
    auto first = size_t(at * sampleRate);
    for (auto side : {&StereoSound::left, &StereoSound::right}) {
        Samples& samples = sound.*side;
        const Samples& others = more.*side;
        if (samples.size() < first + others.size()) samples.resize(first + others.size());
        for (size_t i = 0; i < others.size(); ++i) samples[first + i] += float(others[i] * volume);
    }
}

// "marimba c5" or "hands b", as in a score.
void playInstrument(Work& work, const Form& note, Instruments& instruments, StereoSound& all) {
    auto words = engine::Text::split(note.text("play"), " ");
    const Place& place = note.find("play")->place;
    auto instrument = std::ranges::find(Instruments::names(), words[0]);
    if (words.size() != 2 || instrument == Instruments::names().end())
        return work.error(place, "play: wanted an instrument (" +
                                     engine::Text::join(Instruments::names(), ", ") +
                                     ") and its note, like marimba c5");
    auto number = size_t(instrument - Instruments::names().begin());
    Instruments::Tone tone{.seconds = note.number("seconds", 1)};
    // On a drum a single letter is first looked up among the hits; whatever isn't one must be a
    // pitch that the instrument has.
    if (Instruments::isDrum(number) && words[1].size() == 1 &&
        Instruments::hits().find(words[1][0]) != std::string::npos)
        tone.hit = words[1][0];
    else if (auto pitch = Harmony::note(words[1]); pitch && Instruments::has(number, *pitch))
        tone.pitch = *pitch;
    else
        return work.error(place, "the " + words[0] + " doesn't have " + words[1]);
    StereoSound sound = instruments.play(number, tone);
    // Only a tone that is longer than asked for is cut, and the second half of what remains fades
    // to zero: cut at 1 second, it starts to fade at 0.5.
    if (auto end = size_t(std::clamp(tone.seconds, 0.02, 60.0) * sampleRate); end < sound.left.size())
        for (Samples* side : {&sound.left, &sound.right}) { // glass rings longer than an effect should
            side->resize(end);
            for (size_t i = 0; i < end / 2; i++) (*side)[end - 1 - i] *= float(i) / float(end / 2);
        }
    add(all, std::clamp(note.number("at", 0), 0.0, 600.0), sound, note.number("volume", 0.5));
}

// What a throat lets through of a voice, in hertz: the three places where it is loudest.
using Formants = std::array<double, 3>;
const std::map<std::string, Formants> vowels{{"a", {800, 1200, 2600}},
                                             {"e", {480, 1900, 2600}},
                                             {"i", {300, 2250, 3000}},
                                             {"o", {480, 850, 2500}},
                                             {"u", {330, 800, 2300}}};

// "a e": a syllable that begins with the first vowel and ends with the second. A large throat has a deep colour.
Samples sing(Work& work, const Form& note, double seconds) {
    auto words = engine::Text::split(note.text("vowel"), " ");
    Samples samples(size_t(seconds * sampleRate));
    // After a wrong vowel the caller still gets samples of the full length, all silent.
    if (words.size() != 2 || !vowels.contains(words[0]) || !vowels.contains(words[1])) {
        work.error(note.find("vowel")->place, "vowel: wanted two of a, e, i, o, u, like a e");
        return samples;
    }
    const Formants &first = vowels.at(words[0]), &last = vowels.at(words[1]);
    constexpr Formants widths{70, 115, 160}, strengths{1, 0.6, 0.3};
    Run pitch = Run::read(note, "pitch"), volume{note.number("volume", 0.5), 0};
    double size = note.number("size", 1), turns = 0;
    // How strongly a frequency gets through: each of the three places adds a bell curve that has
    // its full strength in the middle and half of it one width away. The places glide from the
    // first vowel to the last, and a size of 2 halves them, so 800 Hz becomes 400.
    auto through = [&](double hertz, double share) {
        double sum = 0;
        for (size_t i = 0; i < widths.size(); ++i) {
            double distance = hertz - (first[i] + (last[i] - first[i]) * share) / size;
            sum += strengths[i] * widths[i] * widths[i] / (distance * distance + widths[i] * widths[i]);
        }
        return sum;
    };
    // The strengths of the harmonics are costly, so they are worked out once for 64 samples; the
    // pitch itself moves with each sample.
    constexpr size_t step = 64; // the throat moves slowly
    std::vector<double> harmonics;
    for (size_t i = 0; i < samples.size(); ++i) {
        double share = double(i) / double(samples.size()), hertz = pitch.at(share);
        if (i % step == 0) {
            harmonics.clear();
            for (int k = 1; k * hertz < 7000; ++k)
                harmonics.push_back(std::pow(k, -0.6) * through(k * hertz, share));
        }
        double value = 0;
        // Entry 0 is the fundamental, hence k + 1.
        for (size_t k = 0; k < harmonics.size(); ++k)
            value += harmonics[k] * std::sin(2 * double(engine::pi) * turns * double(k + 1));
        samples[i] = float(value);
        // Turns are summed up instead of computed from the time, so that the wave doesn't jump
        // while the pitch glides.
        turns += hertz / sampleRate;
    }
    Samples breath(samples.size());
    // Seeded with the length, so that the same note breathes the same way each time.
    engine::Random random(samples.size());
    for (float& sample : breath) sample = random.range(-1.0f, 1.0f);
    Filter::highPass(1800, 0.71).run(breath);
    // Mixes in the breath at a twentieth and shapes the syllable: one of 1 second swells for 120
    // ms and dies away over its last 450 ms.
    for (size_t i = 0; i < samples.size(); ++i) {
        double share = double(i) / double(samples.size());
        samples[i] = float((samples[i] + 0.05 * breath[i]) * volume.from * std::min(share / 0.12, 1.0) *
                           std::min((1 - share) / 0.45, 1.0));
    }
    return samples;
}

// What is struck fades fast at first: 20 dB are gone after half of the time.
double fade(Run volume, double share) {
    // A volume that ends at 0 follows the curve. As exp(-4.6) is about 0.01, taking 0.01 away and
    // dividing by 0.99 lets it run from 1 to almost exactly 0. Any other volume runs straight.
    return volume.to == 0 ? volume.from * (std::exp(-4.6 * share) - 0.01) / 0.99 : volume.at(share);
}

void play(Work& work, const Source& source, Instruments& instruments, StereoSound& all) {
    Form note(work, source, {"at", "seconds", "wave", "pitch", "volume", "play", "vowel", "size"});
    // Comes before the check of the times, because an instrument's note may leave out its seconds
    // and has limits of its own.
    if (note.find("play")) return playInstrument(work, note, instruments, all);
    double at = note.number("at", 0), seconds = note.number("seconds", 0);
    // Written as a negation so that a value that is no number is refused too, since all
    // comparisons with it are false.
    if (!(at >= 0 && seconds > 0 && at + seconds < 600))
        return work.error(source.place, "a note lasts more than 0 seconds, and ends within 10 minutes");
    if (note.find("vowel")) {
        Samples voice = sing(work, note, seconds);
        return add(all, at, {voice, voice}, 1);
    }

    Wave wave = waves[note.choice("wave", waveNames)];
    Run pitch = Run::read(note, "pitch"), volume = Run::read(note, "volume");
    if (wave == waves[3] && pitch.from == 0 && pitch.to == 0) pitch = {8000, 8000}; // a hiss that isn't sharp
    Samples samples(size_t(seconds * sampleRate));
    double turns = 0, edge = 0.002 * sampleRate; // softened, so that it doesn't click
    for (size_t i = 0; i < samples.size(); ++i) {
        double share = double(i) / double(samples.size());
        // Rises from 0 to 1 within the first 2 ms and falls again within the last 2.
        double rim = std::min({1.0, double(i) / edge, double(samples.size() - i) / edge});
        samples[i] = float(wave(turns) * fade(volume, share) * rim);
        turns += pitch.at(share) / sampleRate;
    }
    add(all, at, {samples, samples}, 1);
}

// All sounds come from the same place as the music.
void addRoom(StereoSound& sound) {
    constexpr double share = 0.25;
    // The half second of silence at the end gives the echo time to fade; add() lengthens the sound
    // to hold it.
    Samples sent(sound.left.size() + sampleRate / 2);
    for (size_t i = 0; i < sound.left.size(); ++i) sent[i] = (sound.left[i] + sound.right[i]) / 2;
    add(sound, 0, echoOf(std::move(sent)), share);
}

// Samples of 16 bits, left and right in turn, the lower byte first. The header is given the count
// of one side.
Bytes waveFile(const StereoSound& sound) {
    Bytes file = engine::WaveFile::header(2, sound.left.size());
    for (size_t i = 0; i < sound.left.size(); ++i)
        for (double value : {sound.left[i], sound.right[i]}) {
            auto sample = uint16_t(engine::WaveFile::sample(value));
            file.insert(file.end(), {uint8_t(sample), uint8_t(sample >> 8)});
        }
    return file;
}

}

void packWrittenSound(Work& work) {
    Source source = work.readOwn("sound");
    Form form(work, source, {"sound", "heard", "notes"});
    StereoSound sound;
    // These refer to the sound's own sides, so they show whatever the notes and the room add
    // later.
    auto& [left, right] = sound;
    Instruments instruments;
    for (const Source& note : form.list("notes")) play(work, note, instruments, sound);
    addRoom(sound);
    double given = Loudness(left, right).loudest();
    // Silence has no loudness to correct from, so it ends here without an asset.
    if (given <= Loudness::silence) return work.error(source.place, "a sound has notes that can be heard");
    constexpr double mostLost = 15;
    if (double lost = Loudness::lostOnPhones(sound); lost > mostLost)
        work.problems.warning(
            source.place,
            engine::Text::format(
                "a phone's loudspeaker loses {0:0} dB of it: it needs something above 450 Hz", lost));
    // The volumes of the notes only say how they stand to each other: all sounds of a kind are equally loud.
    constexpr double loudness[] = {-18, -24, -16, -33};
    // The choice's index picks the loudness. A sound heard "often" that measures -30 lacks 6 dB
    // and is doubled.
    double missing =
        loudness[form.choice("heard", {"now and then", "often", "as a great moment", "in passing"})] - given;
    auto louder = float(std::pow(10, missing / 20));
    // Ends after the last sample above 0.002, about -54 dB; at least one sample stays.
    size_t end = 1; // nobody hears the rest
    for (size_t i = 0; i < left.size(); ++i) {
        left[i] *= louder;
        right[i] *= louder;
        if (std::max(std::abs(left[i]), std::abs(right[i])) > 0.002) end = i + 1;
    }
    for (Samples* side : {&left, &right}) {
        side->resize(end);
        // The cut end fades over its last quarter, but over no more than 2000 samples: with 4000
        // left, over 1000.
        for (size_t i = 0, count = std::min<size_t>(end / 4, 2000); i < count; i++)
            (*side)[end - 1 - i] *= float(i) / float(count);
    }
    constexpr size_t most = sampleRate * 6 / 10; // a short one is decoded once and kept
    work.assets.push_back(
        {work.path, "AudioClip", Data(), end > most ? encodeVorbis(sound) : waveFile(sound)});
}

}
