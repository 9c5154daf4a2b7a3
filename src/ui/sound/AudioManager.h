// The way to the sounds and to the music. Both follow the player's switches.
//
//   AudioManager::instance()->SoundController().Play("targetLanding");
#pragma once

#include "core/registry/Singleton.h"
#include "core/settings/GameSettings.h"
#include "ui/sound/SoundController.h"

namespace game {

class AudioManager : public Singleton<AudioManager> {
public:
    game::SoundController& soundController() { return *sounds_; }
    // Goes on when it plays already. An unknown name is silence.
    void playMusic(const std::string& shortName);

    void onCreate() override;
    static void describe(Describe<AudioManager>&);

private:
    void followSettings();

    std::unique_ptr<game::SoundController> sounds_;
    Ref<AudioSource> music_;
    Ref<GameSettings> settings_;
};

}
