#pragma once

#include "core/game.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

// A goal of a level as popups show it: what, how much, and whether it was reached.
class WinConditionView : public Scriptlet {
public:
    Ref<Image> elementPos;
    Ref<Label> countLabel;
    Ref<SceneNode> completeChecker, failChecker; // optional

    void show(const std::string& view, const std::string& count);
    void mark(bool isCompleted);

    static void describe(Describe<WinConditionView>&);
};

}
