// What the next start does when a reminder has arrived.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class NotificationExpiredAction : public Scriptlet {
public:
    int id = 0; // of the reminder

    virtual void doAction(Action<> callback) = 0; // which is called when it is over

    static void describe(Describe<NotificationExpiredAction>&);
};

}
