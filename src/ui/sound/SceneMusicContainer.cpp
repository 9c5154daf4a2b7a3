/*
 * Gives the music controller shared copies of the scene's playlists at the start and takes them
 * back at the end. registered_ keeps the very same pointers, because unregisterPlaylist() tells
 * playlists of one name apart by them.
 */
#include "ui/sound/SceneMusicContainer.h"

namespace game {

DESCRIBE(SceneMusicContainer) {
    d.base<Scriptlet>();
    d.field("playlists", &SceneMusicContainer::playlists);
}

void SceneMusicContainer::onStart() {
    for (auto& playlist : playlists) {
        registered_.push_back(std::make_shared<PlayList>(playlist));
        AudioManager::instance()->musicController().registerPlaylist(registered_.back());
    }
}

void SceneMusicContainer::onDestroy() {
    auto manager = AudioManager::instance(); // none while the program quits
    if (!manager) return;
    for (auto& playlist : registered_) manager->musicController().unregisterPlaylist(playlist);
}

}
