// Shows the softened picture that ImmortalUI keeps.
#pragma once

#include "core/game.h"
#include "engine/ui/Image.h"

namespace game {

class BGSetterFromImmortalUI : public Scriptlet {
public:
    Ref<Image> backGround;

    void updateBg(bool isNeeded);
    static void describe(Describe<BGSetterFromImmortalUI>&);
};

}
