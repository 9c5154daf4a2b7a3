// Opens the list of tasks; its badge calls while one can be paid. Who comes from a won level sees the list at once: the
// new star is for it.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class TasksButton : public Scriptlet {
public:
    Ref<SceneNode> badge;

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<TasksButton>&);

private:
    static Steplet showTasks();
};

}
