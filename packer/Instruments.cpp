#include "packer/Instruments.h"

#include "engine/base/Maths.h"
#include "engine/base/Random.h"

namespace packer {

namespace {

using Tone = Instruments::Tone;

constexpr double turn = 2 * double(engine::pi);

double hertz(int pitch) { return 440 * std::pow(2, (pitch - 69) / 12.0); }

template<class Wave> Samples make(double seconds, Wave wave) {
    Samples samples(size_t(seconds * sampleRate));
    for (size_t i = 0; i < samples.size(); i++) samples[i] = wave(double(i) / sampleRate);
    return samples;
}

// Noise between two frequencies; its peak is 1.
Samples breath(size_t count, double low, double high, uint64_t seed) {
    engine::Random random(seed);
    Samples samples(count);
    for (float& sample : samples) sample = random.range(-1.0, 1.0);
    for (int i = 0; i < 2; i++) {
        Filter::highPass(low, 0.71).run(samples);
        Filter::lowPass(high, 0.71).run(samples);
    }
    double peak = 0;
    for (double sample : samples) peak = std::max(peak, std::abs(sample));
    for (float& sample : samples) sample /= peak;
    return samples;
}

// What the finger, the mallet or the hand adds at the beginning.
void addKnock(Samples& samples, const Samples& noise, double volume, double decay) {
    for (size_t i = 0; i < noise.size(); i++)
        samples[i] += volume * noise[i] * std::exp(-double(i) / sampleRate / decay);
}

struct Partial {
    double ratio, volume;
    double decay; // seconds until a third is left
};

Samples sum(double seconds, double hertz, const std::vector<Partial>& partials, double attack = 0.002) {
    Samples samples(size_t(seconds * sampleRate));
    for (auto& [ratio, volume, decay] : partials) {
        if (hertz * ratio >= 9000) continue;
        // a sine that fades, from its last two values
        double fade = std::exp(-1 / (decay * sampleRate)), angle = turn * hertz * ratio / sampleRate;
        double next = volume * fade * std::sin(angle), last = 0, factor = 2 * fade * std::cos(angle);
        auto audible = std::min(samples.size(), size_t(9 * decay * sampleRate)); // then it is 78 dB down
        for (size_t i = 0; i < audible; i++) {
            samples[i] += last;
            last = std::exchange(next, factor * next - fade * fade * last);
        }
    }
    size_t edge = size_t(attack * sampleRate);
    for (size_t i = 0; i < std::min(edge, samples.size()); i++) samples[i] *= double(i) / double(edge);
    return samples;
}

// As if plucked at 0.23 of the string; the wooden body sounds at 430 Hz.
Samples ukulele(const Tone& tone) {
    double f = hertz(tone.pitch), decay = 0.40 * std::sqrt(330 / f);
    std::vector<Partial> partials;
    for (int k = 1; k <= 12; k++) {
        double volume = std::abs(std::sin(turn / 2 * k * 0.23)) / std::pow(k, 1.7) *
                        std::exp(-(k - 1) * 0.28 * (1.2 - tone.force));
        volume *= 1 + 0.7 * std::exp(-std::pow((f * k - 430) / 190, 2));
        double ratio = k * (1 + 0.00012 * k * k); // strings are a little stiff
        double shorter = decay / (1 + 0.32 * (k - 1));
        partials.push_back({ratio, volume * 0.7, shorter});
        partials.push_back({ratio * 1.0006, volume * 0.3, shorter * 2.1});
    }
    Samples samples = sum(2.6, f, partials, 0.0015);
    static const Samples finger = breath(900, 150, 900, 1);
    addKnock(samples, finger, 0.10 * tone.force, 0.004);
    return samples;
}

Samples marimba(const Tone& tone) {
    double f = hertz(tone.pitch), decay = 0.36 * std::pow(262 / f, 0.6);
    Samples samples = sum(2.8, f,
                          {{1, 1, decay},
                           {4, 0.24 * std::pow(tone.force, 1.3), decay * 0.24},
                           {10, 0.08 * tone.force * tone.force, decay * 0.08}});
    static const Samples mallet = breath(1200, 90, 700, 2);
    addKnock(samples, mallet, 0.14 * tone.force, 0.006);
    return samples;
}

Samples glass(const Tone& tone) {
    double f = hertz(tone.pitch), decay = 1.5 * std::sqrt(523 / f);
    return sum(5.5, f,
               {{1, 0.48, decay},
                {1.0017, 0.32, decay * 1.2},
                {2.76, 0.072 * tone.force, decay * 0.35},
                {5.4, 0.028 * tone.force, decay * 0.15}},
               0.006);
}

// Its upper partials give small loudspeakers something to play.
Samples bass(const Tone& tone) {
    double f = hertz(tone.pitch), decay = 0.95 * std::pow(82 / f, 0.35);
    return sum(3, f,
               {{1, 1, decay},
                {2, 0.42, decay * 0.6},
                {3, 0.16 * (0.4 + tone.force), decay * 0.4},
                {4, 0.05 * tone.force, decay * 0.25}},
               0.007);
}

// A bubble: it sounds higher as it closes.
Samples drop(const Tone& tone) {
    return make(0.5, [f = hertz(tone.pitch)](double t) {
        return std::sin(turn * f * (t + 0.9 * t * t)) * std::exp(-t / 0.055) * std::min(t / 0.003, 1.0);
    });
}

Samples flute(const Tone& tone) {
    constexpr double end = 0.12;
    double f = hertz(tone.pitch), force = tone.force, phase = 0;
    Samples samples = make(tone.seconds + end, [&](double t) {
        double shake =
            std::clamp((t - 0.28) / 0.4, 0.0, 1.0) * std::sin(turn * (4.9 + 0.2 * tone.tremble) * t);
        phase += turn * f * (1 + 0.0035 * shake - 0.012 * std::exp(-t / 0.03)) / sampleRate;
        return (std::sin(phase) + (0.10 + 0.16 * force) * std::sin(2 * phase) +
                0.05 * force * std::sin(3 * phase)) *
               (1 + 0.09 * shake);
    });
    Samples air = breath(samples.size(), f * 0.8, f * 1.6, 3);
    for (size_t i = 0; i < samples.size(); i++) {
        double t = double(i) / sampleRate;
        double swell = std::pow(std::min(t / 0.07, 1.0), 0.8) * (0.86 + 0.14 * std::min(t / 0.5, 1.0));
        samples[i] += air[i] * (0.035 + 0.09 * std::exp(-t / 0.04));
        samples[i] *= 0.6 * swell * std::clamp((tone.seconds + end - t) / end, 0.0, 1.0);
    }
    return samples;
}

Samples hands(const Tone& tone) {
    switch (tone.hit) {
    case 'b':
        return make(0.5, [](double t) {
            return std::sin(turn * (74 * t - 1.1 * std::exp(-t / 0.03))) * std::exp(-t / 0.13) *
                   std::min(t / 0.003, 1.0);
        });
    case 'o':
        return sum(0.5, 196, {{1, 0.6, 0.10}, {1.59, 0.3, 0.06}, {2.14, 0.15, 0.04}, {2.65, 0.07, 0.03}},
                   0.0015);
    case 't':
        return sum(0.5, 310, {{1, 0.35, 0.035}, {1.59, 0.21, 0.02}, {2.3, 0.07, 0.012}}, 0.001);
    case 's': {
        Samples samples = sum(0.5, 262, {{1, 0.5, 0.05}, {1.59, 0.35, 0.035}, {2.9, 0.15, 0.015}}, 0.001);
        static const Samples palm = breath(samples.size(), 350, 900, 4);
        addKnock(samples, palm, 0.25 * tone.force, 0.014);
        return samples;
    }
    default: {
        Samples samples(sampleRate / 2);
        static const Samples seeds = breath(samples.size(), 6500, 11000, 5);
        addKnock(samples, seeds, 0.11, 0.022);
        for (size_t i = 0; i < 265; i++) samples[i] *= double(i) / 265;
        return samples;
    }
    }
}

struct Instrument {
    std::string name;
    int low, high; // its range
    Samples (*play)(const Tone&);
    double room;
    double stop = 0; // seconds in which a finger stops it at the note's end; 0: it rings on
};

const std::vector<Instrument> instruments{
    {"ukulele", 60, 84, ukulele, 0.8, 0.06},
    {"marimba", 43, 96, marimba, 1},
    {"glass", 60, 96, glass, 1.3},
    {"bass", 38, 60, bass, 0.15, 0.05},
    {"flute", 60, 91, flute, 1.3},
    {"drop", 67, 96, drop, 1.5},
    {"hands", 0, 0, hands, 0.5},
};

}

const std::vector<std::string>& Instruments::names() {
    static const auto names = [] {
        std::vector<std::string> names;
        for (auto& instrument : instruments) names.push_back(instrument.name);
        return names;
    }();
    return names;
}

bool Instruments::isDrum(size_t instrument) { return instruments[instrument].play == hands; }
bool Instruments::isStrummed(size_t instrument) { return instruments[instrument].play == ukulele; }
bool Instruments::has(size_t instrument, int pitch) {
    return pitch >= instruments[instrument].low && pitch <= instruments[instrument].high;
}
double Instruments::room(size_t instrument) { return instruments[instrument].room; }

Samples Instruments::play(size_t instrument, Tone tone) {
    auto& [name, low, high, make, room, stop] = instruments[instrument];
    if (make == flute) return flute(tone);
    tone.force = std::round(tone.force * 8) / 8; // so that many are alike
    auto [known, isNew] = known_.try_emplace({instrument, tone.pitch, tone.hit, tone.force});
    Samples& whole = known->second;
    if (isNew) {
        whole = make(tone);
        while (whole.size() > 1 && std::abs(whole.back()) < 0.0001) whole.pop_back(); // nobody hears the rest
    }
    // A finger stops the string; what rings to its end doesn't click there either.
    size_t end = stop > 0 ? size_t((tone.seconds + stop) * sampleRate) : whole.size(), fade = 64;
    if (end < whole.size())
        fade = size_t(stop * sampleRate);
    else
        end = whole.size();
    Samples samples(whole.begin(), whole.begin() + ptrdiff_t(end));
    for (size_t i = 0; i < std::min(fade, end); i++)
        samples[end - 1 - i] *= std::pow(double(i) / double(fade), 2);
    return samples;
}

}
