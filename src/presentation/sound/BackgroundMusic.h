#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

// The piece that suits a background.
class BackgroundMusic : public Scriptlet {
public:
    std::string track;
    static void describe(Describe<BackgroundMusic>&);
};

}
