// A picture that changes as the story goes on, such as a roof of which more is missing each day.
#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Scriptlet.h"
#include "lobby/life/StorySpan.h"

namespace game {

class StoryLook : public Scriptlet {
public:
    struct Look : StorySpan {
        Ref<Sprite> sprite;
        static void describe(Describe<Look>&);
    };
    // The last one whose time it is counts; without one the node looks as it was drawn.
    std::vector<Look> looks;

    void onStart() override;
    void onDestroy() override;
    static void describe(Describe<StoryLook>&);

private:
    void show();
};

}
