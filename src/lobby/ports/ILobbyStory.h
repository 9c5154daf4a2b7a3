// What the start of the lobby asks of the story. As long as nobody registers one, the story is ready and does nothing.
#pragma once

#include "core/registry/ComponentProvider.h"

namespace game {

class ILobbyStory {
public:
    virtual ~ILobbyStory() = default;

    virtual bool isReady() const { return true; } // its triggers are made
    // The island can be used: all triggers are looked at, blocked quests are mended, the day is set.
    virtual void onLobbyStarted() {}
    virtual bool isAboutToSpeak() const { return false; } // a conversation waits for the lobby

    // The player can end the day with the next touch: nothing comes in between.
    virtual bool isDayEnding() const { return false; }

    static Service<ILobbyStory> instance() {
        auto story = D::i<ILobbyStory>();
        return story ? story : std::make_shared<ILobbyStory>();
    }
};

}
