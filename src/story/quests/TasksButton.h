// Opens the list of tasks; its badge calls while one can be paid.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class TasksButton : public Scriptlet {
public:
    Ref<SceneNode> badge;

    void onFrame() override;
    static void describe(Describe<TasksButton>&);
};

}
