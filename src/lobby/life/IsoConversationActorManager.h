// Brings people together for a talk in bubbles, lets them speak and look at each other, and gives them back to their own
// life afterwards.
#pragma once

#include "core/game.h"
#include "dialogue/ports/IConversationActorManager.h"
#include "lobby/objects/IsoAlive.h"

namespace game {

class IsoConversationActorManager : public Scriptlet, public virtual IConversationActorManager {
public:
    bool prepare(const std::string& actorName, const std::string& goal, Action<> onReady) override;
    bool resetActions(const std::string& actorName) override;
    void onLine(const std::shared_ptr<Subtitle>& subtitle) override;
    void onEndBarkConversation(const std::string& actorName) override;

    void onCreate() override;
    static void describe(Describe<IsoConversationActorManager>&);

private:
    void come(const Ref<IsoAlive>& person, const Ref<IsoFieldObject>& goal, Action<> onReady);
};

}
