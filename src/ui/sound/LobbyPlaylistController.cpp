/*
 * Registers itself as the scene's playlist controller, starts the lobby's music shortly after the
 * scene and changes the piece with day and night. The start, the day's events and a request with
 * an empty name all end in playOwn().
 */
#include "ui/sound/LobbyPlaylistController.h"

#include "core/ports/IDayTime.h"
#include "core/registry/SceneComponentProvider.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(LobbyPlaylistController) {
    d.base<Scriptlet>().implements<IPlaylistController>();
    d.field("playListName", &LobbyPlaylistController::playListName);
    d.field("trackName", &LobbyPlaylistController::trackName);
    d.field("nightTrackName", &LobbyPlaylistController::nightTrackName);
}

void LobbyPlaylistController::onCreate() {
    SceneComponentProvider::registerComponent<IPlaylistController>(this);
}

void LobbyPlaylistController::onStart() {
    startSteplet(begin());
    if (auto day = S::di<IDayTime>())
        for (Event<>* change : {&day->dayStarted, &day->nightStarted})
            change->add({this, &LobbyPlaylistController::followDay});
}

Steplet LobbyPlaylistController::begin() {
    // In these five frames a container's onStart() can register the playlist; trySwitchPlaylist()
    // only returns false for a name it doesn't know yet.
    for (int frame = 0; frame < 5; frame++) co_yield nullptr;
    playOwn();
}

void LobbyPlaylistController::playOwn() {
    auto& music = AudioManager::instance()->musicController();
    // Comes first, because playDuckingMix() looks for the piece in the current playlist only.
    music.trySwitchPlaylist(playListName);
    auto day = S::di<IDayTime>();
    music.playDuckingMix(day && !day->isDay() && !nightTrackName.empty() ? nightTrackName : trackName);
}

// Unless other music is heard at this moment.
void LobbyPlaylistController::followDay() {
    // A change passed over here isn't lost: playOwn() asks for the time of day afresh when the
    // lobby's music comes back.
    auto& playlist = AudioManager::instance()->musicController().currentPlaylist();
    if (playlist && playlist->name == playListName) playOwn();
}

}
