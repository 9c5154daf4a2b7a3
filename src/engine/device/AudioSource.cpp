#include "engine/device/AudioSource.h"

#include "engine/scene/Time.h"

namespace engine {

void AudioSource::play(double delay) {
    stop();
    if (!clip || !isActive()) return;
    playing_ = clip;
    startsAt_ = Time::unscaled() + delay;
    state_ = State::Waiting;
    if (delay <= 0) onFrame();
}

void AudioSource::pause() {
    if (!isPlaying()) return;
    state_ = State::Paused;
    pausedAt_ = Time::unscaled();
    Mixer::pause(voice_);
}

void AudioSource::resume() {
    if (state_ != State::Paused) return;
    startsAt_ += Time::unscaled() - pausedAt_;
    state_ = startsAt_ > Time::unscaled() ? State::Waiting : State::Playing;
    Mixer::resume(voice_);
}

void AudioSource::stop() {
    state_ = State::Silent;
    Mixer::stop(std::exchange(voice_, 0));
}

void AudioSource::playOnce(Ref<AudioClip> once) {
    if (once) Mixer::play(*once, {.volume = loudness(), .role = role, .pan = pan});
}

bool AudioSource::isPlaying() const {
    if (state_ == State::Silent || state_ == State::Paused || !playing_) return false;
    return state_ == State::Waiting || loop || Time::unscaled() < startsAt_ + playing_->length();
}

void AudioSource::onEnable() {
    if (playOnCreate) play();
}
void AudioSource::onDisable() { stop(); }

void AudioSource::onFrame() {
    if (state_ == State::Silent || state_ == State::Paused) return;
    if (state_ == State::Waiting && playing_ && startsAt_ <= Time::unscaled()) {
        state_ = State::Playing;
        heard_ = loudness();
        auto& parts = playing_->parts;
        float from = loop && !parts.empty() ? parts[part % parts.size()] : 0;
        voice_ =
            Mixer::play(*playing_, {.volume = heard_, .loop = loop, .role = role, .pan = pan, .from = from});
    }
    if (!isPlaying()) return stop();
    if (heard_ != loudness()) Mixer::setVolume(voice_, heard_ = loudness());
}

DESCRIBE_ENUM(SoundRole, Effect, Music, Jingle, Voice);
DESCRIBE(AudioSource) {
    d.base<Scriptlet>();
    d.field("clip", &AudioSource::clip);
    d.field("volume", &AudioSource::volume);
    d.field("mute", &AudioSource::mute);
    d.field("loop", &AudioSource::loop);
    d.field("playOnCreate", &AudioSource::playOnCreate);
    d.field("role", &AudioSource::role);
    d.field("pan", &AudioSource::pan);
}

}
