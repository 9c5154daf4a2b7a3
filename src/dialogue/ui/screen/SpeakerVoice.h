// Whoever speaks moves their mouth and is heard while letters appear: short notes, of another pitch for each person. The
// sounds are called voice_captain and so on.
#pragma once

#include "dialogue/ui/screen/SubtitleControls.h"

namespace game {

class SpeakerVoice {
public:
    void update(const SubtitleControls& subtitle); // each frame

private:
    static constexpr double noteTime = 0.1; // seconds from note to note
    static constexpr float volume = 0.8f;

    Ref<ILivingPortrait> speaking_;
    double nextNote_ = 0;
};

}
