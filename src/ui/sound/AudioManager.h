// The way to the sounds and to the music. Both follow the player's switches.
//
//   AudioManager::instance()->soundController().play("targetLanding");
#pragma once

#include "core/registry/Singleton.h"
#include "core/settings/GameSettings.h"
#include "ui/sound/AudioClipLoader.h"
#include "ui/sound/MusicController.h"
#include "ui/sound/SoundController.h"

namespace game {

class AudioManager : public Singleton<AudioManager> {
public:
    // The controllers are made in onCreate; before that there is nothing behind this reference. It
    // stays the manager's, so callers should not keep it longer than the manager.
    SoundController& soundController() { return *sounds_; }
    MusicController& musicController() { return *music_; }

    void onCreate() override;
    static void describe(Describe<AudioManager>&);

private:
    void followSettings();
    // Sounds that ended with the old scene are taken out of the controller; the scene names don't
    // matter.
    void onSceneChanged(std::string, std::string) { sounds_->removeDestroyedSounds(); }

    std::shared_ptr<SoundController> sounds_;
    std::shared_ptr<MusicController> music_;
    // Held so that followSettings can read both switches again at each change.
    Ref<GameSettings> settings_;
};

}
