// Opens the list of tasks after a certain conversation, once the panel of new quests has been seen.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class IConversationController;

class OpenQuestLogAfterConversation : public Scriptlet {
public:
    static constexpr double longestWait = 5; // seconds, in real time

    std::string conversationName;

    void onEnable() override;
    static void describe(Describe<OpenQuestLogAfterConversation>&);

private:
    void onConversationEnded(std::shared_ptr<IConversationController> conversation);
    Steplet openQuestLog();
};

}
