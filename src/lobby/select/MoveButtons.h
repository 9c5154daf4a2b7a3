// The two buttons that end the move of a decoration. They stand over it; the back button is the second one.
#pragma once

#include "core/game.h"
#include "engine/ui/Button.h"
#include "ui/popups/BackButtonReceiver.h"

namespace game {

class MoveButtons : public Scriptlet {
public:
    Ref<SceneNode> container; // shown during a move
    Ref<Button> buttonsYes, buttonsNo;

    void show(Action<> onYes, Action<> onNo);
    void hide();

    void onCreate() override;
    static void describe(Describe<MoveButtons>&);

private:
    static void run(Action<> action) { action(); }

    Action<> onYes_, onNo_; // of the move that runs
    Ref<BackButtonReceiver> backButton_;
};

}
