// For the template of a teleport's picture: names the points where a block vanishes and appears.
#pragma once

#include "level/board/TeleportInCell.h"

namespace game {

class TeleportExtraParams : public Scriptlet {
public:
    Ref<SceneNode> hideTransform, appearTransform; // either may be missing

    void onEnable() override;
    static void describe(Describe<TeleportExtraParams>&);

private:
    Steplet tellCell();
};

}
