// Tells the goals of a level in words before it starts.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "level/board/AbstractInGameCycleController.h"

namespace game {

class GoalsBubble : public Scriptlet {
public:
    static constexpr double stay = 1.6; // seconds, or until the player touches the screen

    Ref<SceneNode> line; // the template: Icon and Text
    float lineHeight = 84, frame = 70;

    Steplet show(AbstractInGameCycleController& session);

    // "Collect 30 gems", "Break 8 boxes". The text of the element's view may hold three forms, divided by ";": for 1, 21 …, for 2 to 4,
    // 22 to 24 …, and for the rest.
    static std::string text(const std::string& view, int amount);

    static void describe(Describe<GoalsBubble>&);

private:
    std::vector<Ref<SceneNode>> lines_;
};

}
