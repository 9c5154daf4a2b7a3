// Keeps the scene's conversation screen out of sight for the first seconds.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class DialogueUIHider : public Scriptlet {
public:
    float timeout = 0; // seconds

    void hide();
    void show();

    void onStart() override { hide(); }
    static void describe(Describe<DialogueUIHider>&);

private:
    static void move(float x);
};

}
