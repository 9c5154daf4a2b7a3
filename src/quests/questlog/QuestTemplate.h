// A row of the list of tasks.
#pragma once

#include "core/game.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

class QuestTemplate : public Scriptlet {
public:
    Ref<Label> heading;
    Ref<Button> abandonButton; // does what the row offers

    void applyDisappearAnimation(Action<> onEnd = {}); // then it is inactive

    static void describe(Describe<QuestTemplate>&);
};

}
