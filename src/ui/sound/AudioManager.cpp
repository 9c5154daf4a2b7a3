/*
 * Sets up the sound and music controllers, keeps them across scenes and mutes them by the player's
 * settings.
 */
#include "ui/sound/AudioManager.h"

#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(AudioManager) { d.base<Scriptlet>(); }

void AudioManager::onCreate() {
    Singleton::onCreate();
    // Taken from its parent first, so that it doesn't go when the parent does.
    node()->setParent(nullptr);
    node()->keepAcrossScenes();
    sounds_ = std::make_shared<SoundController>(node());
    music_ = std::make_shared<MusicController>();
    listen(Scenes::activeChanged, {this, &AudioManager::onSceneChanged});
    settings_ = ComponentProvider::registerInSingleScope<GameSettings>();
    // The settings may have been set up by another user already.
    if (!settings_->inited()) settings_->init();
    settings_->soundChangeEventHandler.add({this, &AudioManager::followSettings});
    settings_->musicChangeEventHandler.add({this, &AudioManager::followSettings});
    // The handlers tell only of changes, so the present switches are applied once here, after both
    // controllers exist.
    followSettings();
}

void AudioManager::followSettings() {
    sounds_->setMute(!settings_->sound());
    music_->setMute(!settings_->music());
}

}
