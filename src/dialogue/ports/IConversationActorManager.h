// The people of the island, as far as talks in bubbles need them. False when nobody of that name is there.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"

namespace game {

struct Subtitle;

class IConversationActorManager {
public:
    virtual ~IConversationActorManager() = default;

    // They end what they do and come to where it happens: a thing or a person of the island; empty: they stay.
    virtual bool prepare(const std::string& actorName, const std::string& goal, Action<> onReady) = 0;
    virtual bool resetActions(const std::string& actorName) = 0;
    virtual void onLine(
        const std::shared_ptr<Subtitle>& subtitle) = 0; // also for what happens without a word
    // They may go back to their own life.
    virtual void onEndBarkConversation(const std::string& actorName) = 0;
};

}
