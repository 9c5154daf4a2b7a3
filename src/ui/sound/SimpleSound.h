// One clip: of the built-in content, of a bundle, or given directly.
#pragma once

#include "ui/sound/AudioOrigin.h"
#include "ui/sound/ClipSound.h"

namespace game {

class SimpleSound : public ClipSound {
public:
    AudioOrigin pathDescr;
    Ref<AudioClip> clip; // for the origin Clip

    bool isLoaded() const override { return source && source->clip; }
    bool mute() const override { return !source || source->mute; }
    void play() override {
        if (isLoaded()) playSource();
    }
    void load() override;
    void unload() override;

    static void describe(Describe<SimpleSound>&);

private:
    void take(Ref<AudioClip> loaded);
};

}
