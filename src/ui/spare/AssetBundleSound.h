// A clip of a bundle. Each play takes over the mute that holds at that moment: that of the sounds, or of the music.
#pragma once

#include "core/settings/GameSettings.h"
#include "ui/bundles/AssetReference.h"
#include "ui/sound/ClipSound.h"

namespace game {

class AudioManager;

class AssetBundleSound : public ClipSound {
public:
    AssetReference link;
    bool isMusic = false;
    bool needMute = false; // follows the player's switches by itself

    bool isLoaded() const override; // also without a link: there is nothing to wait for
    void play() override;
    void load() override;
    void unload() override;
    void loadAndPlay() { startSteplet(loadAndPlaySteplet()); }
    virtual Steplet loadAndPlaySteplet();

    void onCreate() override;
    static void describe(Describe<AssetBundleSound>&);

protected:
    virtual Steplet loadingSteplet();
    void startLoading();
    bool isLoading() const { return loadingSteplet_.isRunning(); }

private:
    void followSound() { setMute(!gameSettings_->sound()); }
    void followMusic() { setMute(!gameSettings_->music()); }

    Steplet loadingSteplet_;
    Ref<AudioManager> audioManager_;
    Ref<GameSettings> gameSettings_;
};

}
