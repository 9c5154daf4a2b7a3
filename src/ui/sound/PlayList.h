// Pieces of music that belong together.
#pragma once

#include "ui/sound/AbstractSound.h"

namespace game {

struct PlayList {
    std::string name;
    std::vector<Ref<AbstractSound>> tracks;

    bool mute() const { return mute_; }
    void setMute(bool mute);
    // setVolume() gives the tracks one volume, so the first answers for them, though a mix can
    // change a single track; an empty list gives 0.
    float volume() const { return tracks.empty() ? 0 : tracks[0]->volume(); }
    void setVolume(float volume);
    bool tryGetTrack(const std::string& key, Ref<AbstractSound>& sound) const;

    static void describe(Describe<PlayList>&);

private:
    bool mute_ = false;
};

}
