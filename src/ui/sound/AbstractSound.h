// Something that is heard, or done, when its short name is played. SoundController finds it once it is registered.
#pragma once

#include "core/game.h"
#include "engine/base/Random.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class AbstractSound : public Scriptlet {
public:
    std::string shortName;

    virtual bool isLoaded() const = 0; // it can play now
    virtual bool isPlaying() const = 0;
    virtual bool mute() const = 0;
    virtual void setMute(bool mute) = 0;
    virtual float defaultVolume() const { return defaultVolume_; } // that it had when it was created
    virtual void setDefaultVolume(float volume) { defaultVolume_ = volume; }
    virtual float volume() const = 0; // 0 to 1
    virtual void setVolume(float volume) = 0;
    virtual void play() = 0;
    virtual void pause() = 0;
    virtual void unpause() = 0;
    virtual void load() = 0; // may take frames
    virtual void stop() = 0;
    virtual void unload() = 0;

    static void describe(Describe<AbstractSound>&);

protected:
    static inline Random chance{1}; // of which variant is heard: it leaves the game's own chance alone

private:
    float defaultVolume_ = 0;
};

}
