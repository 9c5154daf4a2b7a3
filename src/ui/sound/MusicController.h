// Plays the pieces of the current playlist, one at a time: play() switches at once, playDuckingMix() lets one piece melt
// into the next. Only the last call counts, and there are never more than two pieces at once. All this goes on while a
// popup holds the game's time, and over changes of the scene.
#pragma once

#include "ui/sound/PlayList.h"

namespace game {

class MusicController : public std::enable_shared_from_this<MusicController> {
public:
    static constexpr double mixSeconds = 2;

    void registerPlaylist(const std::shared_ptr<PlayList>& playList); // the first one is the current one
    void unregisterPlaylist(const std::shared_ptr<PlayList>& playList);
    bool trySwitchPlaylist(const std::string& shortName); // what plays goes on
    const std::shared_ptr<PlayList>& currentPlaylist() const { return currentPlaylist_; }
    const Ref<AbstractSound>& currentSound() const { return currentSound_; } // in a mix the old one

    // Of the current playlist; a name that it lacks changes nothing.
    void play(const std::string& shortName);           // also starts again what plays already
    void playDuckingMix(const std::string& shortName); // what plays already goes on
    // Switches the playlist and lets its first piece melt in.
    void playPlaylist(const std::string& playlistName);
    void fade(const std::string& playlistName, float to, float time); // the volume; follows the game's time

    bool mute() const { return mute_; } // the player's switch
    void setMute(bool mute);
    // Until the same source lets go, as a video does at its end.
    void muteTemporary(const Ref<Object>& source);
    void unmuteTemporary(const Ref<Object>& source);
    void updateMute();

private:
    Steplet playSteplet(Ref<AbstractSound> track, int request);
    Steplet duckingMixSteplet(Ref<AbstractSound> track, int request);
    Steplet fadeSteplet(float from, float to, float time);
    Ref<AbstractSound> findTrack(const std::string& shortName) const;
    void start(const Ref<AbstractSound>& track);
    void settle(const Ref<AbstractSound>& next);
    static void end(const Ref<AbstractSound>& track);

    std::map<std::string, std::shared_ptr<PlayList>> playlistsByName_;
    std::shared_ptr<PlayList> currentPlaylist_;
    Ref<AbstractSound> currentSound_, nextSound_; // the latter while it melts in
    int requests_ = 0;                            // for pieces
    int carriedOut_ = 0;                          // the request that plays now
    bool mute_ = false;
    std::vector<Ref<Object>> muteSources_;
};

}
