// Plays the sounds of the game by their short names: the clips of resources/sounds.
#pragma once

#include "core/game.h"
#include "engine/device/AudioSource.h"

namespace game {

class SoundController {
public:
    explicit SoundController(Ref<AudioSource> source) : source_(std::move(source)) {}

    bool play(const std::string& shortName); // false: there is no such sound
    bool mute() const { return source_->mute; }
    void setMute(bool mute) { source_->mute = mute; }

private:
    Ref<AudioSource> source_;
};

}
