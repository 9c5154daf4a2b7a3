// Tells the goals of a level in words before it starts, for a moment or until the player touches the screen.
#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/bubbles/Blob.h"

namespace game {

class GoalsBubble : public Blob {
public:
    Ref<SceneNode> line; // the template: Icon and Text
    float lineHeight = 84, frame = 70;
    double stay = 1.4; // seconds

    void display() override;
    void hide() override;

    // "Collect 30 gems", "Break 8 boxes". The text of the element's view may hold three forms, divided by ";": for 1, 21 …, for 2 to 4,
    // 22 to 24 …, and for the rest.
    static std::string text(const std::string& view, int amount);

    void onFrame() override;
    static void describe(Describe<GoalsBubble>&);

private:
    void addLines(const AbstractInGameCycleController& session);

    double end_ = 0; // game time
};

}
