/*
 * Mixes the playing sounds block by block. read() hands out frames and calls mixBlock() whenever
 * the block is used up; that moves the ducking, lets add() and fill() bring in each sound, drops
 * those that are over and sends the sum through the limiter. Volume, pause and stop just change a
 * sound's entry, and the next block mixed fades towards it. The methods that change or read the
 * sounds from outside take the mutex, and the private helpers count on its being held.
 */
#include "engine/device/SoundMix.h"

namespace engine {

namespace {

constexpr size_t mostOfAKind = 4, mostEffects = 32;

constexpr float blockSeconds = float(std::tuple_size_v<Limiter::Block>) / SoundReader::rate;
constexpr float fadeStep = blockSeconds / 0.015f; // a full fade takes 15 ms
constexpr float duckDecibels = -12, duckForVoice = 4.f / 12, duckStep = blockSeconds / 0.1f,
                returnStep = blockSeconds / 0.8f;

bool isEffect(SoundRole role) { return role == SoundRole::Effect || role == SoundRole::Voice; }

float approach(float value, float target, float step) {
    // Stops exactly at the target, which add() needs when it compares a gain with 0.
    return value < target ? std::min(value + step, target) : std::max(value - step, target);
}

}

SoundMix::Voice SoundMix::play(std::unique_ptr<SoundReader> reader, Start start) {
    std::lock_guard lock(mutex_);
    if (isEffect(start.role)) {
        // Comes before giveWay(), so that a repeat that isn't heard pushes nobody out.
        if (hasJustBegun(start.clip)) return 0;
        giveWay(start);
    }
    // A sound played from its start has its full gain at once, which keeps its attack. Music begun
    // during a jingle starts already lowered.
    float gain = start.volume, heard = gain * (start.role == SoundRole::Music ? duckGain() : 1);
    if (start.from > 0) {
        reader->seek(size_t(start.from * SoundReader::rate));
        // Entering in the middle of a wave would click, so add() raises the gain from 0.
        gain = heard = 0;
    }
    // After the highest number comes 1, since 0 means no voice.
    last_ = last_ == std::numeric_limits<Voice>::max() ? 1 : last_ + 1;
    sounds_.push_back({last_, std::move(reader), std::move(start), gain, heard, blocks_});
    return last_;
}

bool SoundMix::hasJustBegun(const std::string& clip) const {
    // Time is counted in mixed blocks, so it stands still while nobody reads.
    constexpr auto moment = size_t(0.04f / blockSeconds);
    return !clip.empty() && std::ranges::any_of(sounds_, [&](auto& sound) {
        return sound.start.clip == clip && !sound.isEnding && blocks_ - sound.begin < moment;
    });
}

// The oldest go, where a new effect would be one too many.
void SoundMix::giveWay(const Start& start) {
    size_t alike = 0, effects = 0;
    // Counts from the newest back. With four of a kind sounding, the fourth is told to end, which
    // leaves three and the new one. Those already ending don't count.
    for (auto place = sounds_.rbegin(); place != sounds_.rend(); ++place) {
        auto& sound = *place;
        if (sound.isEnding || !isEffect(sound.start.role)) continue;
        bool isAlike = sound.start.kind == start.kind;
        alike += isAlike;
        effects++;
        sound.isEnding = (isAlike && alike >= mostOfAKind) || effects >= mostEffects;
    }
}

SoundMix::Sound* SoundMix::find(Voice voice) {
    auto sound = std::ranges::find(sounds_, voice, &Sound::voice);
    return sound == sounds_.end() ? nullptr : &*sound;
}

void SoundMix::setVolume(Voice voice, float volume) {
    std::lock_guard lock(mutex_);
    if (auto* sound = find(voice)) sound->start.volume = volume;
}
void SoundMix::pause(Voice voice) {
    std::lock_guard lock(mutex_);
    if (auto* sound = find(voice)) sound->isPaused = true;
}
void SoundMix::resume(Voice voice) {
    std::lock_guard lock(mutex_);
    if (auto* sound = find(voice)) sound->isPaused = false;
}
void SoundMix::stop(Voice voice) {
    std::lock_guard lock(mutex_);
    if (auto* sound = find(voice)) sound->isEnding = true;
}
void SoundMix::clear() {
    std::lock_guard lock(mutex_);
    sounds_.clear();
}

void SoundMix::read(std::span<SoundFrame> frames) {
    std::lock_guard lock(mutex_);
    for (auto& frame : frames) {
        if (taken_ == block_.size()) mixBlock();
        frame = block_[taken_++];
    }
}

void SoundMix::mixBlock() {
    block_.fill({});
    taken_ = 0;
    auto plays = [&](SoundRole role) {
        return std::ranges::any_of(sounds_, [&](auto& sound) {
            return sound.start.role == role && !sound.isPaused && !sound.isEnding && sound.start.volume > 0;
        });
    };
    float wanted = plays(SoundRole::Jingle) ? 1 : plays(SoundRole::Voice) ? duckForVoice : 0;
    duck_ = approach(duck_, wanted, wanted > duck_ ? duckStep : returnStep);
    float duck = duckGain();
    // The predicate does the mixing: add() puts the sound into the block, and its false removes
    // the sound.
    std::erase_if(sounds_,
                  [&](Sound& sound) { return !add(sound, sound.start.role == SoundRole::Music ? duck : 1); });
    limiter_.pass(block_);
    blocks_++;
    limitedBlocks_ += limiter_.gain() < 0.708f;
}

// duck_ counts in decibels: 1 is -12 dB, a factor of about 0.25, and a voice's third is -4 dB,
// about 0.63.
float SoundMix::duckGain() const { return std::pow(10.f, duckDecibels * duck_ / 20); }

bool SoundMix::add(Sound& sound, float duck) {
    bool isFading = sound.isEnding || sound.isPaused;
    // A paused sound that has faded out stays listed and its reader isn't touched, so it resumes
    // where it fell silent.
    if (isFading && sound.gain == 0) return !sound.isEnding;
    sound.gain = approach(sound.gain, isFading ? 0 : sound.start.volume, fadeStep);

    Limiter::Block block;
    size_t count = fill(sound, block);
    // The gain runs evenly from where the last block ended: from 0 to 0.5 it grows by 0.0078 a
    // frame, without a jump.
    float gain = std::exchange(sound.heard, sound.gain * duck);
    float step = (sound.heard - gain) / float(block.size());
    // Pan only lowers the far side: 0.5 gives 0.5 left and 1 right.
    float left = std::min(1.f, 1 - sound.start.pan), right = std::min(1.f, 1 + sound.start.pan);
    for (size_t i = 0; i < count; i++, gain += step) {
        block_[i].left += block[i].left * gain * left;
        block_[i].right += block[i].right * gain * right;
    }
    return count == block.size();
}

// How many frames there are: fewer than the block has at its end. A loop has none.
size_t SoundMix::fill(Sound& sound, Limiter::Block& block) {
    size_t count = sound.reader->read(block);
    while (sound.start.loop && count < block.size()) {
        sound.reader->rewind();
        size_t more = sound.reader->read(std::span(block).subspan(count));
        // Without this a loop over an empty sound would never end.
        if (more == 0) break; // an empty sound
        count += more;
    }
    return count;
}

}
