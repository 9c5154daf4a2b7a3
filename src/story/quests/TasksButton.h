// Opens the list of tasks; shows how many can be paid now, and calls while there are any.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

class TasksButton : public Scriptlet {
public:
    Ref<SceneNode> badge;
    Ref<Label> count;

    void onFrame() override;
    static void describe(Describe<TasksButton>&);
};

}
