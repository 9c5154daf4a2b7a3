/*
 * Finds sounds by short name and plays, pauses or stops them. The calls by name go through find(),
 * which takes a registered sound or else builds one from the assets on a node under shelf_ and
 * registers it for the next time. The mute state is kept here and given to each sound as it is
 * registered.
 */
#include "ui/sound/SoundController.h"

#include "core/log/DebugConsole.h"
#include "engine/assets/Assets.h"
#include "engine/scene/SceneNode.h"
#include "ui/sound/SimpleSound.h"
#include "ui/sound/SoundGroup.h"

namespace game {

void SoundController::registerSound(const Ref<AbstractSound>& sound) {
    if (!sound) return;
    shortNameToSound_[sound->shortName] = sound;
    sound->setMute(mute_);
}

void SoundController::unregisterSound(const Ref<AbstractSound>& sound) {
    if (!sound) return;
    auto found = shortNameToSound_.find(sound->shortName);
    // If another sound has taken the name since, its entry must stay.
    if (found != shortNameToSound_.end() && found->second == sound) shortNameToSound_.erase(found);
}

Ref<AbstractSound> SoundController::find(const std::string& shortName) {
    if (shortName.empty()) return {};
    // An entry whose sound was destroyed counts as missing; a newly built one overwrites it below.
    if (auto found = shortNameToSound_.find(shortName); found != shortNameToSound_.end() && found->second)
        return found->second;
    if (!shelf_) return {};
    Ref<AbstractSound> sound = addClip(shortName);
    // A clip with the exact name goes first; numbered variants are tried only without one.
    if (!sound) sound = addVariants(shortName);
    // An empty result is skipped there, so a miss isn't remembered and the next call looks in the
    // assets again.
    registerSound(sound);
    return sound;
}

Ref<AbstractSound> SoundController::addClip(const std::string& name) {
    auto clip = Assets::load<AudioClip>("sounds/" + name);
    if (!clip) return {};
    auto node = SceneNode::create(name, shelf_);
    auto source = node->add<AudioSource>();
    source->clip = clip;
    if (name.starts_with("voice_")) source->role = SoundRole::Voice;
    auto sound = node->add<SimpleSound>();
    sound->shortName = name;
    return sound;
}

Ref<AbstractSound> SoundController::addVariants(const std::string& name) {
    // The numbers must run from 1 without a gap: with touch_1, touch_2 and touch_4 the loop ends
    // at the missing third, and the group gets two. Only the group is registered, not its
    // variants.
    std::vector<Ref<AbstractSound>> variants;
    while (auto sound = addClip(name + "_" + std::to_string(variants.size() + 1))) variants.push_back(sound);
    if (variants.empty()) return {};
    auto group = SceneNode::create(name, shelf_)->add<SoundGroup>();
    group->shortName = name;
    group->innerSounds = std::move(variants);
    return group;
}

bool SoundController::tryGetSound(const std::string& shortName, Ref<AbstractSound>& sound) {
    sound = find(shortName);
    return sound && sound->isLoaded();
}

bool SoundController::play(const std::string& shortName) {
    Ref<AbstractSound> sound;
    if (tryGetSound(shortName, sound)) {
        sound->play();
        return true;
    }
    static std::set<std::string> told;
    // tryGetSound() fills in sound even when it returns false, so an empty one means an unknown
    // name and not one still loading. The set keeps it to one warning for each name.
    if (!sound && shelf_ && !shortName.empty() && told.insert(shortName).second)
        DebugConsole::log("there is no sound " + shortName, LogType::Warning);
    return false;
}

bool SoundController::play(const std::string& shortName, Vec3 position) {
    if (!play(shortName)) return false;
    if (auto sound = find(shortName)) sound->node()->setPosition(position);
    return true;
}

void SoundController::pause(const std::string& shortName) {
    Ref<AbstractSound> sound;
    if (tryGetSound(shortName, sound)) sound->pause();
}
void SoundController::unpause(const std::string& shortName) {
    Ref<AbstractSound> sound;
    if (tryGetSound(shortName, sound)) sound->unpause();
}

bool SoundController::stop(const std::string& shortName) {
    // Uses find() because a sound needn't be loaded to be stopped; true means that the name is
    // known, not that anything was playing.
    auto sound = find(shortName);
    if (sound) sound->stop();
    return bool(sound);
}

// The name is taken by value, as a reference might not last over the frames of waiting. It must
// not be that of a group, whose isPlaying() throws.
Steplet SoundController::playSoundAndWaitUntilFinished(std::string name) {
    if (!play(name)) co_return;
    auto sound = find(name);
    while (sound && sound->isPlaying()) co_yield nullptr;
}

void SoundController::setMute(bool mute) {
    mute_ = mute;
    for (auto& [name, sound] : shortNameToSound_)
        if (sound) sound->setMute(mute);
}

void SoundController::removeDestroyedSounds() {
    std::erase_if(shortNameToSound_, [](auto& entry) { return !entry.second; });
}

}
