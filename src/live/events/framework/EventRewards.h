// Knows whether a mark of an event was reached whose reward the player doesn't have yet.
#pragma once

#include "core/ports/IStartService.h"
#include "engine/base/Type.h"
#include "lobby/ports/IEventRewards.h"

namespace game {

class EventRewards : public std::enable_shared_from_this<EventRewards>,
                     public IStartService,
                     public IEventRewards {
public:
    void make() override;
    bool isAnyDue() const override;
    static void describe(Describe<EventRewards>&);
};

}
