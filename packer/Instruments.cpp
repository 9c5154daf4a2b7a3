/*
 * Makes the sound of a single note on a given instrument. play asks make, which brings what sample
 * gives to the instrument's loudness and cuts off its silent end. Instruments that ring are made
 * once in full and kept, then shortened for each note; held ones are made anew each time. The font
 * is opened at the first note that needs it. Playing changes these stores without a lock, so one
 * object must not serve two threads at once.
 */
#include "packer/Instruments.h"

#include "engine/base/Maths.h"
#include "packer/Loudness.h"

namespace packer {

namespace {

using Tone = Instruments::Tone;

struct Instrument {
    std::string name;
    int low, high; // its range
    SoundFont::Instrument sampled;
    double loudness; // of its middle note, in LUFS
    double room;
    double rings;    // so many seconds after it was struck; 0: it is held as long as the note
    double stop = 0; // seconds in which a finger stops it at the note's end; 0: it rings on
};

// A bank tells the kind: isDrum compares with that of `drums`, and sample computes the sound
// itself for that of `none`.
constexpr SoundFont::Instrument drums{128, 0}, none{-1, -1};

// An instrument's number is its place here, which names() keeps. The values follow the order of
// the fields above; a row without the last one has a stop of 0.
const std::vector<Instrument> instruments{
    {"ukulele", 60, 84, {8, 24}, -1.2, 0.8, 2.6, 0.06},
    {"marimba", 43, 96, {0, 12}, -2.2, 1, 2.8},
    {"glass", 60, 108, {0, 8}, -3.1, 1.3, 4},
    {"bass", 38, 60, {0, 32}, -1.3, 0.15, 3, 0.05},
    {"flute", 60, 91, {0, 73}, -4.3, 1.3, 0},
    {"drop", 67, 96, none, -6.4, 1.5, 0.5},
    {"hands", 0, 0, drums, 0, 0.5, 0.8},
    {"strings", 48, 96, {0, 49}, -4.3, 1.3, 0},
    {"clarinet", 50, 91, {0, 71}, -4.3, 1.2, 0},
    {"pizzicato", 43, 96, {0, 45}, -2.2, 1.2, 2.5},
    {"harp", 40, 100, {0, 46}, -2.5, 1.2, 4},
    {"accordion", 48, 91, {8, 21}, -5, 1, 0},
    {"kalimba", 55, 96, {0, 108}, -2.5, 1, 2.5},
    {"vibraphone", 53, 89, {0, 11}, -3.1, 1.3, 4},
    {"glockenspiel", 72, 108, {0, 9}, -4, 1.3, 3},
    {"cello", 36, 76, {0, 42}, -4.3, 1.2, 0},
};

// Its keys among the drums, and how loud each is.
struct Hit {
    int key;
    double loudness;
};
const std::map<char, Hit> drumHits{
    {'b', {64, -5.3}}, {'o', {63, -8.5}}, {'t', {60, -17}}, {'s', {62, -11.8}}, {'r', {70, -30}}};

// A bubble: it sounds higher as it closes.
StereoSound drop(int pitch) {
    Samples samples(sampleRate / 2);
    // Pitch 69 is 440 Hz, and 12 more double it.
    double hertz = 440 * std::pow(2, (pitch - 69) / 12.0);
    for (size_t i = 0; i < samples.size(); i++) {
        double t = double(i) / sampleRate;
        // The phase grows with t + 0.9 t², so the frequency is hertz * (1 + 1.8 t): 18% higher
        // after 0.1 s. The last factor fades it in over 3 ms against a click.
        samples[i] = float(std::sin(2 * double(engine::pi) * hertz * (t + 0.9 * t * t)) *
                           std::exp(-t / 0.055) * std::min(t / 0.003, 1.0));
    }
    return {samples, samples};
}

}

const std::vector<std::string>& Instruments::names() {
    static const auto names = [] {
        std::vector<std::string> names;
        for (auto& instrument : instruments) names.push_back(instrument.name);
        return names;
    }();
    return names;
}

bool Instruments::isDrum(size_t instrument) { return instruments[instrument].sampled.bank == drums.bank; }
bool Instruments::isStrummed(size_t instrument) { return instruments[instrument].name == "ukulele"; }
bool Instruments::has(size_t instrument, int pitch) {
    return pitch >= instruments[instrument].low && pitch <= instruments[instrument].high;
}
double Instruments::room(size_t instrument) { return instruments[instrument].room; }

StereoSound Instruments::sample(size_t instrument, const Tone& tone) {
    auto& own = instruments[instrument];
    if (own.sampled.bank == none.bank) return drop(tone.pitch);
    if (!font_) font_.emplace();
    int key = tone.hit ? drumHits.at(tone.hit).key : tone.pitch;
    // What rings is asked for in its full length whatever the note's, so that play can keep it for
    // notes of any length.
    return font_->play(own.sampled, key, tone.force, own.rings > 0 ? own.rings : tone.seconds);
}

double Instruments::loudnessOf(size_t instrument, char hit) {
    auto [known, isNew] = loudness_.try_emplace({instrument, hit});
    if (isNew) {
        auto& own = instruments[instrument];
        // Measured once, at the middle pitch and the default force. The same gain then serves all
        // pitches and forces, so a harder stroke stays louder than a soft one.
        StereoSound sound = sample(instrument, {.pitch = (own.low + own.high) / 2, .hit = hit});
        known->second = Loudness(std::move(sound.left), std::move(sound.right)).loudest();
    }
    return known->second;
}

StereoSound Instruments::make(size_t instrument, const Tone& tone) {
    StereoSound sound = sample(instrument, tone);
    double wanted = tone.hit ? drumHits.at(tone.hit).loudness : instruments[instrument].loudness;
    // Decibels to a factor: 20 more make it 10 times as loud in amplitude.
    auto louder = float(std::pow(10, (wanted - loudnessOf(instrument, tone.hit)) / 20));
    size_t end = 1; // nobody hears the rest
    for (size_t i = 0; i < sound.left.size(); i++) {
        sound.left[i] *= louder;
        sound.right[i] *= louder;
        if (std::abs(sound.left[i]) + std::abs(sound.right[i]) > 0.0002) end = i + 1;
    }
    sound.left.resize(end);
    sound.right.resize(end);
    return sound;
}

StereoSound Instruments::play(size_t instrument, Tone tone) {
    auto& own = instruments[instrument];
    // The hit is part of both stores' keys and chooses the loudness, so a stray one must not stay
    // on a pitched instrument.
    if (!isDrum(instrument)) tone.hit = 0;
    if (own.rings == 0) return make(instrument, tone);
    // 0.6 becomes 0.625. From 0 to 1 nine forces are left, which bounds what is kept for a pitch.
    tone.force = std::round(tone.force * 8) / 8; // so that many are alike
    auto [known, isNew] = known_.try_emplace({instrument, tone.pitch, tone.hit, tone.force});
    StereoSound& whole = known->second;
    if (isNew) whole = make(instrument, tone);
    // A finger stops the string; what rings to its end doesn't click there either.
    size_t end = own.stop > 0 ? size_t((tone.seconds + own.stop) * sampleRate) : whole.left.size(), fade = 64;
    // A ukulele note of 0.5 s ends at 0.56 s and fades over the last 0.06 s. One that outlasts its
    // sound keeps the whole of it, with a fade of 64 samples.
    if (end < whole.left.size())
        fade = size_t(own.stop * sampleRate);
    else
        end = whole.left.size();
    // Works on a copy, as the kept sound must stay whole for later notes.
    auto cut = [&](const Samples& side) {
        Samples samples(side.begin(), side.begin() + ptrdiff_t(end));
        // Counts back from the end: the last sample becomes 0, one halfway into the fade a
        // quarter. A sound shorter than the fade stops the loop at its start.
        for (size_t i = 0; i < std::min(fade, end); i++)
            samples[end - 1 - i] *= float(std::pow(double(i) / double(fade), 2));
        return samples;
    };
    return {cut(whole.left), cut(whole.right)};
}

}
