// Holds the short name of a sound, for whoever plays it when something happens.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class ISoundEvent {
public:
    virtual ~ISoundEvent() = default;
    virtual std::string soundEventName() const = 0;
    virtual void play(std::string otherName) = 0; // empty: its own
};

class SoundEvent : public Scriptlet, public ISoundEvent {
public:
    bool fireOnStart = false;
    std::string soundEvent;

    std::string soundEventName() const override { return soundEvent; }
    void play(std::string otherName = "") override;

    void onStart() override;
    static void describe(Describe<SoundEvent>&);
};

}
