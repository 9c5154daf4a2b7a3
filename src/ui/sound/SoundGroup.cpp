/*
 * Lets several sounds act as one: load, unload, stop, mute and volume go to all inner sounds,
 * while play() picks a single one. The group reports the mute and volume last set on itself, not
 * those of its members.
 */
#include "ui/sound/SoundGroup.h"

#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE_ENUM(GroupPlayMode, random);
DESCRIBE(SoundGroup) {
    d.base<AbstractSound>();
    d.field("playMode", &SoundGroup::playMode);
    d.field("innerSounds", &SoundGroup::innerSounds);
}

void SoundGroup::refuse() { throw Error("a group of sounds can't be paused or waited for"); }

void SoundGroup::addSound(const Ref<AbstractSound>& sound) {
    if (std::ranges::count(innerSounds, sound))
        return Log::error("Sound :: " + sound->shortName + " :: already added to :: " + node()->name +
                          " :: soundGroup ");
    innerSounds.push_back(sound);
}

void SoundGroup::forAllInnerSounds(const std::function<void(AbstractSound&)>& action) const {
    if (!action) return;
    for (auto& sound : innerSounds) action(*sound);
}

bool SoundGroup::isLoaded() const {
    // True for an empty group as well, whose play() then does nothing.
    return std::ranges::all_of(innerSounds, [](auto& sound) { return sound->isLoaded(); });
}

void SoundGroup::setMute(bool mute) {
    mute_ = mute;
    for (auto& sound : innerSounds) sound->setMute(mute);
}

void SoundGroup::setVolume(float volume) {
    volume_ = volume;
    for (auto& sound : innerSounds) sound->setVolume(volume);
}

void SoundGroup::play() {
    auto count = int(innerSounds.size());
    // With 3 sounds and last_ at 2, a step of 1 leads to 0 and a step of 2 to 1; a step of 0 or 3
    // would give 2 again.
    if (count > 1) last_ = (last_ + chance.range(1, count)) % count; // never the same twice in a row
    // The remainder matters when innerSounds has shrunk to one: the line above is skipped then,
    // and last_ may still be 2.
    if (count) innerSounds[size_t(last_ % count)]->play();
}

void SoundGroup::load() {
    for (auto& sound : innerSounds) sound->load();
}
void SoundGroup::stop() {
    for (auto& sound : innerSounds) sound->stop();
}
void SoundGroup::unload() {
    for (auto& sound : innerSounds) sound->unload();
}

}
