/*
 * Registers the listed sounds with the sound controller at the start, going down into groups, and
 * loads them if autoLoad is set. The manager found in onStart() is kept for onDestroy().
 */
#include "ui/sound/SceneSoundsContainer.h"

#include "ui/sound/SoundGroup.h"

namespace game {

DESCRIBE(SceneSoundsContainer) {
    d.base<Scriptlet>();
    d.field("autoLoad", &SceneSoundsContainer::autoLoad);
    d.field("soundsList", &SceneSoundsContainer::soundsList);
}

void SceneSoundsContainer::onStart() {
    audioManager_ = AudioManager::instance();
    registerSounds();
}

void SceneSoundsContainer::onDestroy() { unregisterSounds(); }

void SceneSoundsContainer::registerSounds() {
    for (auto& sound : soundsList) registerSound(sound);
}

void SceneSoundsContainer::registerSound(const Ref<AbstractSound>& sound) {
    audioManager_->soundController().registerSound(sound);
    // A group isn't loaded as a whole: the calls for its inner sounds do that, and a group within
    // a group goes the same way.
    if (auto group = sound.as<SoundGroup>())
        group->forAllInnerSounds([this](AbstractSound& inner) { registerSound(&inner); });
    else if (sound && autoLoad)
        sound->load();
}

void SceneSoundsContainer::unregisterSounds() {
    // Empty if onStart() never ran.
    if (!audioManager_) return;
    for (auto& sound : soundsList) audioManager_->soundController().unregisterSound(sound);
}

}
