// Another name for a sound.
#pragma once

#include "ui/sound/AbstractSound.h"

namespace game {

// Each override hands its call straight to actualSound and keeps no state of its own, so several
// proxies of one sound share its volume, its mute and its playing: a volume set through one is set
// for all. The reference is used without a check, so it must be set before the first call, even
// before isLoaded.
class ProxySound : public AbstractSound {
public:
    Ref<AbstractSound> actualSound;

    bool isLoaded() const override { return actualSound->isLoaded(); }
    bool isPlaying() const override { return actualSound->isPlaying(); }
    bool mute() const override { return actualSound->mute(); }
    void setMute(bool mute) override { actualSound->setMute(mute); }
    float defaultVolume() const override { return actualSound->defaultVolume(); }
    void setDefaultVolume(float volume) override { actualSound->setDefaultVolume(volume); }
    float volume() const override { return actualSound->volume(); }
    void setVolume(float volume) override { actualSound->setVolume(volume); }
    void play() override { actualSound->play(); }
    void pause() override { actualSound->pause(); }
    void unpause() override { actualSound->unpause(); }
    void load() override { actualSound->load(); }
    void stop() override { actualSound->stop(); }
    void unload() override { actualSound->unload(); }

    static void describe(Describe<ProxySound>&);
};

}
