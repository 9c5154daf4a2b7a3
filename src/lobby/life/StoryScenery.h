// What lies below its node is there only for a part of the story, such as ships at anchor.
#pragma once

#include "engine/scene/Scriptlet.h"
#include "lobby/life/StorySpan.h"

namespace game {

class StoryScenery : public Scriptlet {
public:
    StorySpan span;

    void onStart() override;
    void onDestroy() override;
    static void describe(Describe<StoryScenery>&);

private:
    void show();
};

}
