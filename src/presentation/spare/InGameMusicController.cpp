/*
 * Plays the music of a level through the single audio source of its node, so a new piece replaces
 * the one before. onCreate() subscribes to the session's changes of state and result, and
 * onStart() plays the opening piece and silences the lobby. From then on the events decide: a
 * started level brings a looping main piece, preWin its own loop, and a win only lowers or raises
 * the volume of what is playing.
 */
#include "presentation/spare/InGameMusicController.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "ui/sound/LobbyMusic.h"

namespace game {

DESCRIBE(InGameMusicController) {
    d.base<Scriptlet>();
    d.field("startMusic", &InGameMusicController::startMusic);
    d.field("startMusicVolume", &InGameMusicController::startMusicVolume);
    d.field("mainMusics", &InGameMusicController::mainMusics);
    d.field("mainMusicsVolume", &InGameMusicController::mainMusicsVolume);
    d.field("preWinMusic", &InGameMusicController::preWinMusic);
    d.field("preWinMusicVolume", &InGameMusicController::preWinMusicVolume);
    d.field("preWinMusicVolume2", &InGameMusicController::preWinMusicVolume2);
}

void InGameMusicController::onCreate() {
    auto session = S::di<FMInGameCycleController>();
    session->currentGameResultChangeEventHandler.add({this, &InGameMusicController::onResult});
    session->currentInGameStateChangeEventHandler.add({this, &InGameMusicController::onState});
}

void InGameMusicController::onStart() {
    // Past the loaded state the main piece may already be playing, and the opening one would
    // replace it.
    if (S::di<FMInGameCycleController>()->currentInGameState() <= InGameState::loaded)
        setAudioClipAndPlay(startMusic, startMusicVolume, false);
    // The lobby's source is a separate one and would sound along with the level's music.
    if (auto lobby = D::i<LobbyMusic>())
        if (auto source = lobby->node()->get<AudioSource>()) source->stop();
}

// Clip, volume and loop are set before play(), so the piece starts with its own settings and not
// with those of the last one.
void InGameMusicController::setAudioClipAndPlay(const Ref<AudioClip>& clip, float volume, bool loop) {
    auto source = node()->get<AudioSource>();
    source->clip = clip;
    source->volume = volume;
    source->loop = loop;
    source->role = SoundRole::Music;
    source->play();
}

void InGameMusicController::onState(InGameState, InGameState current) {
    // The check for an empty list also keeps the remainder below from dividing by zero.
    if (current != InGameState::started || mainMusics.empty()) return;
    int number = S::di<FMInGameCycleController>()->currentLvl()->calcLvlNumber();
    // Level 7 with three pieces takes index 7 % 3 = 1. A negative number counts as 0, since the
    // cast to size_t would turn it into a huge one.
    auto place = size_t(std::max(number, 0)) % mainMusics.size();
    setAudioClipAndPlay(mainMusics[place], mainMusicsVolume, true);
}

void InGameMusicController::onResult(GameResult, GameResult current) {
    if (current == GameResult::preWin) setAudioClipAndPlay(preWinMusic, preWinMusicVolume, true);
    // The piece goes on without a restart. A forced result leaves the volume as it was.
    if (current == GameResult::win && !S::di<FMInGameCycleController>()->forcedInGameResult())
        node()->get<AudioSource>()->volume = preWinMusicVolume2;
}

}
