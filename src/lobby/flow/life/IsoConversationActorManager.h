// Lets people go back to their own life after a talk in bubbles, and keeps where it has left them.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"
#include "story/dialogue/ports/IConversationActorManager.h"

namespace game {

class IsoConversationActorManager : public Scriptlet, public virtual IConversationActorManager {
public:
    bool cancelAction(const std::string& actorName, Action<> onIdle) override;
    bool resetActions(const std::string& actorName) override;
    void onEndBarkConversation(const std::string& actorName) override;

    void onCreate() override;
    static void describe(Describe<IsoConversationActorManager>&);
};

}
