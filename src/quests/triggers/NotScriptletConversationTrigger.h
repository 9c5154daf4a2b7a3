// Plays a conversation when its event comes and its quest is in the right state: as soon as the lobby is quiet.
#pragma once

#include "dialogue/database/ConversationLink.h"
#include "dialogue/database/NotScriptletTrigger.h"

namespace game {

class NotScriptletConversationTrigger : public std::enable_shared_from_this<NotScriptletConversationTrigger>,
                                        public NotScriptletTrigger {
public:
    std::string conversation; // its title
    bool skipIfNoValidEntries = false;

    virtual bool checkCondition() const { return condition.isTrue(); }
    void tryStart() override;

private:
    void startConversation();
};

}
