// Variants of one sound: each play takes one of them by chance. A group can't be paused or waited for.
#pragma once

#include "ui/sound/AbstractSound.h"

namespace game {

enum class GroupPlayMode { random };

class SoundGroup : public AbstractSound {
public:
    GroupPlayMode playMode = GroupPlayMode::random;
    std::vector<Ref<AbstractSound>> innerSounds;

    void addSound(const Ref<AbstractSound>& sound); // each once
    void forAllInnerSounds(const std::function<void(AbstractSound&)>& action) const;

    bool isLoaded() const override;
    bool isPlaying() const override { refuse(); }
    bool mute() const override { return mute_; }
    void setMute(bool mute) override;
    float volume() const override { return volume_; }
    void setVolume(float volume) override;
    void play() override;
    void pause() override { refuse(); }
    void unpause() override { refuse(); }
    void load() override;
    void stop() override;
    void unload() override;

    static void describe(Describe<SoundGroup>&);

private:
    [[noreturn]] static void refuse();

    bool mute_ = false;
    float volume_ = 1;
    int last_ = 0; // that was heard
};

}
