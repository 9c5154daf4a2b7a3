// Leads the player on: the tasks breathe as long as one can be paid or waits there for its end, otherwise the way into the
// next level does. After a while without a touch the one that calls hops once.
#pragma once

#include "quests/questlog/QuestPopupButton.h"

namespace game {

class CallingButtons : public Scriptlet {
public:
    Ref<SceneNode> tasks, play;
    Ref<QuestPopupButton> tasksButton; // knows whether it calls

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<CallingButtons>&);

private:
    Ref<SceneNode> caller_;
    double since_ = 0, lastTouch_ = 0;
    bool hasHopped_ = false;
};

}
