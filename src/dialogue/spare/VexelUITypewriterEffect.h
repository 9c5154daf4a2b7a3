// The letters to come aren't there yet. A clip may sound while letters appear.
#pragma once

#include "dialogue/ui/text/TypewriterEffect.h"
#include "engine/device/AudioSource.h"

namespace game {

class VexelUITypewriterEffect : public TypewriterEffect {
public:
    float charactersPerSecond = 1;
    Ref<AudioClip> audioClip;

    void onFrame() override;
    static void describe(Describe<VexelUITypewriterEffect>&);

protected:
    float lettersPerSecond() const override { return charactersPerSecond; }
    std::string compose(const std::string& text, int letters) const override;

private:
    static constexpr double clipTime = 0.1; // seconds from one to the next

    double nextClip_ = 0;
};

}
