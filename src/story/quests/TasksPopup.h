// The list of tasks: what can be done now, what comes next, and what was done last.
#pragma once

#include "story/quests/TaskRow.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class TasksPopup : public VexelUIPopup {
public:
    Ref<TaskRow> now, later, done;
    Ref<SceneNode> allDone;

    void onDoIt(); // or where to win a star
    void onHurry();

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<TasksPopup>&);

private:
    void fitPanel();
    void showTime();
};

}
