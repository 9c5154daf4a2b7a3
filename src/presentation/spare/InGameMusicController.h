// Level music without playlists, on the audio source of its own node: a piece until the level starts, one of several
// that take turns by the level's number, and one for the show of a won level. It knows no cross-fade.
#pragma once

#include "engine/device/AudioSource.h"
#include "level/session/FMInGameCycleController.h"

namespace game {

class InGameMusicController : public Scriptlet {
public:
    Ref<AudioClip> startMusic, preWinMusic;
    std::vector<Ref<AudioClip>> mainMusics;
    float startMusicVolume = 1, mainMusicsVolume = 1;
    float preWinMusicVolume = 1, preWinMusicVolume2 = 0.5f; // the latter once the level is won

    void onCreate() override;
    void onStart() override;
    static void describe(Describe<InGameMusicController>&);

private:
    void setAudioClipAndPlay(const Ref<AudioClip>& clip, float volume, bool loop);
    void onState(InGameState previous, InGameState current);
    void onResult(GameResult previous, GameResult current);
};

}
