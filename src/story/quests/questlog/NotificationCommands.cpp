/*
 * Passes two sequencer commands on to the notification panel of the scene. Neither keeps the
 * sequence waiting, and without a panel they merely stop.
 */
#include "story/quests/questlog/NotificationCommands.h"

#include "core/registry/SceneComponentProvider.h"
#include "story/quests/questlog/QuestNotificationPanel.h"

namespace game {

DESCRIBE(SequencerCommandShowQuestNotification) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandHideQuestNotification) { d.base<ExtendedSequencerCommand>(); }

void SequencerCommandShowQuestNotification::play(const Value&) {
    std::string side = getParameter(0);
    auto panel = S::di<QuestNotificationPanel>();
    // At least one parameter must follow the side: "left", "a", "b" shows a and b on the left,
    // while "left" alone shows nothing.
    if (panel && parameters().size() > 1 && (side == "left" || side == "right"))
        panel->showNotification({parameters().begin() + 1, parameters().end()}, side == "right");
    stop();
}

void SequencerCommandHideQuestNotification::hide(float delay) {
    if (auto panel = S::di<QuestNotificationPanel>()) panel->requestHide(delay);
    stop();
}

}
