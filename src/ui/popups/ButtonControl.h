// What a press of the button on its node does.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class ButtonControl : public Scriptlet {
public:
    virtual void click() {}

    void onCreate() override;
    static void describe(Describe<ButtonControl>&);
};

}
