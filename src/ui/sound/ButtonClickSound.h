// Lets the button on its node be heard.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class ButtonClickSound : public Scriptlet {
public:
    std::string clickSound = "ButtonClick";

    void playSound();

    void onCreate() override;
    static void describe(Describe<ButtonClickSound>&);
};

}
