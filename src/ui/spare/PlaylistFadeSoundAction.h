// Fades a playlist.
#pragma once

#include "ui/spare/SoundAction.h"

namespace game {

class PlaylistFadeSoundAction : public SoundAction {
public:
    std::string playlist;
    // Goes to the music controller as it is, without being clamped here.
    float to = 1;
    float time = 0; // seconds

    void play() override;

    static void describe(Describe<PlaylistFadeSoundAction>&);
};

}
