#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

// Lets the button on its node open a popup.
class PopupButton : public Scriptlet {
public:
    std::string popupResource;

    void onClick();

    void onCreate() override;
    static void describe(Describe<PopupButton>&);
};

}
