// Switches the parts of a conversation's screen on and off, with their DialogueUITweener if they have one.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class DialogueUIControls {
public:
    static void setControlActive(const Ref<SceneNode>& control, bool value); // absent: nothing
};

}
