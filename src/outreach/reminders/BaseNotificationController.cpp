/*
 * Polls for the notification manager, then calls initialize(), where subclasses can use it without
 * waiting.
 */
#include "outreach/reminders/BaseNotificationController.h"

#include "core/registry/ComponentProvider.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE(BaseNotificationController) { d.base<Scriptlet>(); }

Steplet BaseNotificationController::work() {
    while (!D::i<SimpleNotificationManager>()) co_yield nullptr;
    initialize();
}

}
