// What live events owe the player for levels that he has won. He gets it on the island. As long as nobody registers them, it is
// nothing.
#pragma once

#include "core/registry/ComponentProvider.h"

namespace game {

class IEventRewards {
public:
    virtual ~IEventRewards() = default;
    virtual bool isAnyDue() const { return false; }

    static Service<IEventRewards> instance() {
        auto rewards = D::i<IEventRewards>();
        return rewards ? rewards : std::make_shared<IEventRewards>();
    }
};

}
