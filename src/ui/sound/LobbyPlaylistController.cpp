#include "ui/sound/LobbyPlaylistController.h"

#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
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
    using namespace std::chrono;
    DateTime now = DateTimeProvider::now();
    auto time = now - floor<days>(now);
    if (!nightTrackName.empty() && (time >= 20h || time < 7h)) trackName = nightTrackName;
    startSteplet(begin());
}

Steplet LobbyPlaylistController::begin() {
    for (int frame = 0; frame < 5; frame++) co_yield nullptr;
    playOwn();
}

void LobbyPlaylistController::playOwn() {
    auto& music = AudioManager::instance()->musicController();
    music.trySwitchPlaylist(playListName);
    music.playDuckingMix(trackName);
}

void LobbyPlaylistController::playTrack(const std::string& name) {
    trackName = name;
    playOwn();
}

}
