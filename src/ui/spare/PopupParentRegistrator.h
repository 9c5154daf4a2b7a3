// Popups may appear below its node, if the popup manager has no place of its own.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class PopupParentRegistrator : public Scriptlet {
public:
    void onEnable() override;
    void onDisable() override;
    static void describe(Describe<PopupParentRegistrator>&);
};

}
