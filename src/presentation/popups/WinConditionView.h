// A goal of a level as popups show it: what, how much, and whether it was reached.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"
#include "presentation/looks/GoalIcon.h"

namespace game {

class WinConditionView : public Scriptlet {
public:
    Ref<GoalIcon> elementPos;
    Ref<Label> countLabel;
    Ref<SceneNode> completeChecker, failChecker; // optional

    void show(const std::vector<std::string>& views, const std::string& count);
    void mark(bool isCompleted);

    static void describe(Describe<WinConditionView>&);
};

}
