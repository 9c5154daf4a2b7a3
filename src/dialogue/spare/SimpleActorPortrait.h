// The picture of somebody whose moods are single pictures.
#pragma once

#include "core/game.h"
#include "engine/ui/Image.h"

namespace game {

class SimpleActorPortrait : public Scriptlet {
public:
    Ref<Image> imgPortrait;
    static void describe(Describe<SimpleActorPortrait>&);
};

}
