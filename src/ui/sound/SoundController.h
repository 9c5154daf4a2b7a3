// Plays the sounds of the game by their short names. Scenes register theirs; any other clip of resources/sounds has its
// file's name and needs no registration: of touch_1, touch_2 and so on "touch" plays any. An unknown name, and a sound
// that is still loading, is silence.
#pragma once

#include "engine/base/Vec3.h"
#include "ui/sound/AbstractSound.h"

namespace game {

class SoundController : public std::enable_shared_from_this<SoundController> {
public:
    using Sounds = std::map<std::string, Ref<AbstractSound>>;

    explicit SoundController(Ref<SceneNode> shelf) : shelf_(std::move(shelf)) {}

    void registerSound(const Ref<AbstractSound>& sound);   // takes the place of another one of its name
    void unregisterSound(const Ref<AbstractSound>& sound); // if it still has that place

    // True when it can play now; one that can't yet is given all the same.
    bool tryGetSound(const std::string& shortName, Ref<AbstractSound>& sound);
    bool play(const std::string& shortName);
    bool play(const std::string& shortName, Vec3 position); // moves the sound's node there
    void pause(const std::string& shortName);
    void unpause(const std::string& shortName);
    bool stop(const std::string& shortName);
    Steplet playSoundAndWaitUntilFinished(std::string name);

    bool mute() const { return mute_; }
    void setMute(bool mute);
    const Sounds& getShortNameToSound() const { return shortNameToSound_; }
    void removeDestroyedSounds();

private:
    Ref<AbstractSound> find(const std::string& shortName);
    Ref<AbstractSound> addClip(const std::string& name);
    Ref<AbstractSound> addVariants(const std::string& name);

    Ref<SceneNode> shelf_; // for the sounds that nobody registered
    Sounds shortNameToSound_;
    bool mute_ = false;
};

}
