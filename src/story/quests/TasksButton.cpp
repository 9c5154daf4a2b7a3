/*
 * Looks once, at the start, whether the last level was won, and then opens the task list if a task
 * can be paid. The badge asks the same question of StoryTasks on every frame, so it needs no event
 * when stars or quests change.
 */
#include "story/quests/TasksButton.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/Events.h"
#include "level/session/LobbyToInGamePasser.h"
#include "story/quests/StoryTasks.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(TasksButton) {
    d.base<Scriptlet>();
    d.field("badge", &TasksButton::badge);
}

void TasksButton::onStart() {
    auto passer = LobbyToInGamePasser::instance();
    auto result = passer ? passer->lastInGameResultEventArgs() : nullptr;
    if (result && result->getArg("eventId").as<std::string>() == LevelWon::eventName)
        startSteplet(showTasks());
}

Steplet TasksButton::showTasks() {
    co_yield Seconds{0.8}; // the island comes first
    auto tasks = S::di<StoryTasks>();
    auto popups = D::i<IPopupManager>();
    // Asked after the wait, because another popup may have come up during it.
    if (tasks && tasks->canPay() && popups && !popups->isPopupOpenedOrOpening())
        popups->openPopup("TasksPopup");
}

void TasksButton::onFrame() {
    auto tasks = S::di<StoryTasks>();
    badge->setActive(tasks && tasks->canPay());
}

}
