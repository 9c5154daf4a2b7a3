#include "ui/sound/SoundController.h"

#include "engine/assets/Assets.h"

namespace game {

bool SoundController::play(const std::string& shortName) {
    auto clip = shortName.empty() ? nullptr : Assets::load<AudioClip>("sounds/" + shortName);
    if (!clip) return false;
    if (!mute()) source_->playOnce(clip);
    return true;
}

}
