#include "story/quests/TasksButton.h"

#include "core/registry/SceneComponentProvider.h"
#include "story/quests/StoryTasks.h"

namespace game {

DESCRIBE(TasksButton) {
    d.base<Scriptlet>();
    d.field("badge", &TasksButton::badge);
}

void TasksButton::onFrame() {
    auto tasks = S::di<StoryTasks>();
    badge->setActive(tasks && tasks->canPay());
}

}
