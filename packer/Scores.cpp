/*
 * Performs a score as a stereo recording, brings it to a fixed loudness and adds it to the work's
 * assets as an AudioClip. Each note is mixed into a dry stereo buffer and a mono send; the send
 * becomes the echo, which is added back before the filters, the wrapping or cutting, and the
 * levelling. The buffers start `head` samples before beat 0, so a note may begin early without an
 * index below zero. A Performance serves for one call of play(), because that moves its buffers
 * away.
 */
#include "engine/base/Maths.h"
#include "packer/Kinds.h"
#include "packer/Loudness.h"
#include "packer/Score.h"
#include "packer/Vorbis.h"

namespace packer {

namespace {

constexpr double wholeLoudness = -19, resultLoudness = -14;
constexpr size_t head = sampleRate / 2, tail = sampleRate * 6; // for what begins early, and what rings on

// Small differences in time and force, the same ones every time.
class Chance {
public:
    // The seed is the sum of the name's characters, so the same name gives the same performance.
    explicit Chance(std::string_view name) : state_(std::accumulate(name.begin(), name.end(), uint64_t(0))) {}

    // The sum of two even values from 0 to 1, less 1, which makes the middle likelier than the
    // ends.
    double next() { // -1 to 1, mostly near 0
        double total = 0;
        for (int i = 0; i < 2; i++) {
            state_ = state_ * 6364136223846793005 + 1442695040888963407;
            // The shift leaves the upper 24 bits, and dividing by 2^24 brings them to 0 up to just
            // below 1.
            total += double(state_ >> 40) / double(1 << 24);
        }
        return total - 1;
    }

private:
    uint64_t state_;
};

class Performance {
public:
    Performance(const Score& score, std::string_view name)
        : score_(score), chance_(name), beat_(60.0 * sampleRate / score.beatsAMinute),
          count_(size_t(std::lround(score.length * beat_))),
          sent_(head + count_ + tail), sound_{Samples(sent_.size()), Samples(sent_.size())} {}

    // Filtering comes before wind and cut, so that what the filters let ring on is wrapped over
    // the loop's beginning too.
    StereoSound play() {
        for (auto& note : score_.notes) play(note);
        StereoSound echo = echoOf(std::move(sent_));
        for (auto [side, back] :
             {std::pair(&sound_.left, &echo.left), std::pair(&sound_.right, &echo.right)}) {
            for (size_t i = 0; i < side->size(); i++) (*side)[i] += score_.room * (*back)[i];
            for (int i = 0; i < 2; i++) Filter::highPass(32, 0.71).run(*side);
            Filter::highShelf(2500, 5).run(*side); // small loudspeakers play what is high
            Filter::lowShelf(180, -3).run(*side);
            *side = score_.isLoop ? wind(*side) : cut(*side);
        }
        Loudness loudness(sound_.left, sound_.right);
        // In decibels: a loop is levelled by its whole, another piece by its loudest stretch. A
        // loop measured at -25 lacks 6 dB, so its samples are doubled.
        double missing =
            score_.isLoop ? wholeLoudness - loudness.whole() : resultLoudness - loudness.loudest();
        for (Samples* side : {&sound_.left, &sound_.right})
            for (float& sample : *side) sample *= std::pow(10, missing / 20);
        return std::move(sound_);
    }

private:
    // With a swing of 0.5 time runs evenly. With 0.66, beat 2.5 moves to 2.66 and beat 2.25 to
    // 2.33, while whole beats stay where they are.
    double moment(double beat) const { // in samples; a swung half beat comes late
        double part = beat - std::floor(beat), swing = score_.swing;
        part = part < 0.5 ? part * 2 * swing : swing + (part - 0.5) * 2 * (1 - swing);
        return (std::floor(beat) + part) * beat_;
    }

    void play(const Score::Note& note) {
        double start = moment(note.start), length = moment(note.start + note.length) - start;
        // The first beat of a bar is 1 dB louder, and what falls between beats 0.8 dB softer.
        double force = note.force + (std::fmod(note.start, score_.beatsInBar) == 0 ? 1
                                     : std::fmod(note.start, 1)                    ? -0.8
                                                                                   : 0);
        if (note.pitches.empty()) return sound(note, 0, start, length, force);
        double gap = 0.004 * sampleRate, softer = 0;
        // A stroke spreads the strings further than a plain chord and weakens them one by one: for
        // 'x' the third string comes 22 ms late and 0.8 dB softer.
        if (note.stroke) gap = (note.stroke == 'u' ? 0.008 : 0.011) * sampleRate, softer = 0.4;
        if (note.stroke == 'u') force -= 2;
        if (note.stroke == 'm') length = 0.03 * sampleRate;
        for (size_t i = 0; i < note.pitches.size(); i++)
            sound(note, note.pitches[i], start + gap * double(i), length, force - softer * double(i));
    }

    void sound(const Score::Note& note, int pitch, double start, double length, double force) {
        // Chance is asked for the volume first and for the time second; another order or a further
        // call would change all notes that follow.
        double volume = note.volume * std::pow(10, force / 20) * (1 + 0.10 * chance_.next());
        auto first = size_t(head + start + 0.006 * sampleRate * chance_.next());
        StereoSound tone =
            instruments_.play(note.instrument, {.pitch = pitch,
                                                .hit = note.stroke,
                                                .seconds = length / sampleRate,
                                                .force = std::clamp(0.6 + force / 14, 0.1, 1.0)});
        // The angle goes from 0 to a quarter turn, so the power stays the same wherever the note
        // stands: in the middle both sides get 0.71.
        double angle = (note.pan + 1) * double(engine::pi) / 4, left = volume * std::cos(angle),
               right = volume * std::sin(angle), room = volume * Instruments::room(note.instrument) / 2;
        for (size_t i = 0; i < std::min(tone.left.size(), sent_.size() - first); i++) {
            sound_.left[first + i] += tone.left[i] * left;
            sound_.right[first + i] += tone.right[i] * right;
            sent_[first + i] += (tone.left[i] + tone.right[i]) * room;
        }
    }

    // What rings beyond a loop's end sounds on over its beginning.
    Samples wind(const Samples& side) const {
        Samples loop(count_);
        // Adding count_ * head changes nothing after the division but keeps the unsigned index
        // from falling below zero. With a count of 100 and a head of 30, sample 0 lands on 70, and
        // sample 30 on 0.
        for (size_t i = 0; i < side.size(); i++) loop[(i + count_ * head - head) % count_] += side[i];
        return loop;
    }

    Samples cut(const Samples& side) const {
        // The piece starts 10 ms before its first beat and fades to zero over its last 0.4
        // seconds.
        size_t first = head - sampleRate / 100, fade = sampleRate * 4 / 10;
        auto length = std::min(size_t(score_.seconds * sampleRate), side.size() - first);
        Samples result(side.begin() + ptrdiff_t(first), side.begin() + ptrdiff_t(first + length));
        for (size_t i = 0; i < std::min(fade, length); i++)
            result[length - 1 - i] *= std::sin(double(engine::pi) / 2 * double(i) / double(fade));
        return result;
    }

    // The order matters: count_ is computed from beat_, and the buffers get their size from
    // count_.
    const Score& score_;
    Chance chance_;
    double beat_;  // in samples
    size_t count_; // samples of all bars
    Samples sent_; // into the room
    StereoSound sound_;
    Instruments instruments_;
};

}

void packScore(Work& work) {
    Source source = work.readOwn("score");
    Score score(work, source);
    if (score.notes.empty()) return;
    // At 120 beats a minute a part at beat 32 is noted at 15.99 seconds; the first one stays at 0.
    constexpr double early = 0.01; // notes come up to so many seconds before their beat
    Data fields;
    if (score.isLoop)
        for (Data& parts = fields.add("parts", Data::List()); double beat : score.begins)
            parts.add(std::max(0.0, beat * 60 / score.beatsAMinute - early));
    work.assets.push_back(
        {work.path, "AudioClip", std::move(fields), encodeVorbis(Performance(score, work.path).play())});
}

}
