// The two buttons that end the move of a decoration. They stand over it.
#pragma once

#include "core/game.h"
#include "engine/ui/Button.h"

namespace game {

class MoveButtons : public Scriptlet {
public:
    Ref<SceneNode> container; // shown during a move
    Ref<Button> buttonsYes, buttonsNo;
    Action<> onYes, onNo; // of the move that runs

    void onCreate() override;
    static void describe(Describe<MoveButtons>&);

private:
    static void run(Action<> action) { action(); }
};

}
