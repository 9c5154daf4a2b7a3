#include "ui/sound/AudioManager.h"

#include "core/registry/ComponentProvider.h"
#include "engine/assets/Assets.h"

namespace game {

DESCRIBE(AudioManager) { d.base<Scriptlet>(); }

void AudioManager::onCreate() {
    Singleton::onCreate();
    node()->setParent(nullptr);
    node()->keepAcrossScenes();
    sounds_ = std::make_unique<game::SoundController>(node()->add<AudioSource>());
    music_ = SceneNode::create("Music", node())->add<AudioSource>();
    music_->loop = true;
    settings_ = ComponentProvider::registerInSingleScope<GameSettings>();
    if (!settings_->inited()) settings_->init();
    settings_->soundChangeEventHandler.add({this, &AudioManager::followSettings});
    settings_->musicChangeEventHandler.add({this, &AudioManager::followSettings});
    followSettings();
}

void AudioManager::followSettings() {
    sounds_->setMute(!settings_->sound());
    music_->mute = !settings_->music();
}

void AudioManager::playMusic(const std::string& shortName) {
    auto clip = Assets::load<AudioClip>("sounds/" + shortName);
    if (music_->isPlaying() && music_->clip == clip) return;
    music_->stop();
    music_->clip = clip;
    if (clip) music_->play();
}

}
