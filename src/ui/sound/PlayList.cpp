/*
 * Passes mute and volume on to the tracks of a playlist and finds a track by its short name,
 * skipping empty references.
 */
#include "ui/sound/PlayList.h"

namespace game {

DESCRIBE(PlayList) {
    d.field("name", &PlayList::name);
    d.field("tracks", &PlayList::tracks);
}

void PlayList::setMute(bool mute) {
    mute_ = mute;
    for (auto& track : tracks)
        if (track) track->setMute(mute);
}

void PlayList::setVolume(float volume) {
    for (auto& track : tracks)
        if (track) track->setVolume(volume);
}

bool PlayList::tryGetTrack(const std::string& key, Ref<AbstractSound>& sound) const {
    // Of two tracks with the same name the first wins; without a match sound keeps what it held.
    auto found = std::ranges::find_if(tracks, [&](auto& track) { return track && track->shortName == key; });
    if (found == tracks.end()) return false;
    sound = *found;
    return true;
}

}
