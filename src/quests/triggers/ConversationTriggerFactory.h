// Makes the triggers of conversations; another one may be registered in its place.
#pragma once

#include "core/ports/IStartService.h"
#include "engine/base/Type.h"
#include "quests/triggers/NotScriptletConversationTrigger.h"

namespace game {

class ConversationTriggerFactory : public std::enable_shared_from_this<ConversationTriggerFactory>,
                                   public IStartService {
public:
    virtual std::shared_ptr<NotScriptletConversationTrigger> createTrigger() const {
        return std::make_shared<NotScriptletConversationTrigger>();
    }

    void make() override;
    static void describe(Describe<ConversationTriggerFactory>&);
};

}
