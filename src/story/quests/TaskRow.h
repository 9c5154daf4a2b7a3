// A line of the list of tasks.
#pragma once

#include "core/game.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "story/dialogue/database/StoryQuests.h"

namespace game {

class TaskRow : public Scriptlet {
public:
    Ref<Image> picture;
    Ref<Label> title, about, price; // optional but for the title
    Ref<SceneNode> open, building;  // what is seen of one that can be done, and of one that is being built
    Ref<Label> buttonText, time;
    Ref<Image> bar; // of the building

    void show(const StoryQuests::Quest* quest); // null: the line isn't there

    static void describe(Describe<TaskRow>&);
};

}
