// Levels that live events bring along, beside the main way. As long as nobody registers them, there are none.
#pragma once

#include "core/registry/ComponentProvider.h"

namespace game {

class IEventLevels {
public:
    virtual ~IEventLevels() = default;

    virtual bool canBePlayed() const { return false; } // one of them now
    virtual void goThere() {}                          // to the map or window of its event

    static Service<IEventLevels> instance() {
        auto levels = D::i<IEventLevels>();
        return levels ? levels : std::make_shared<IEventLevels>();
    }
};

}
