// A thing with states that lies behind the whole island, such as a rock in the sea. It takes no part in the order of
// things: the greater its depth, the more it lies in front of others of its kind.
#pragma once

#include "lobby/objects/IsoStaticObject.h"

namespace game {

class BackgroundObject : public IsoStaticObject {
public:
    static constexpr float farthest = 900; // z of depth 0

    int depth = 0;

    void onEnable() override;
    static void describe(Describe<BackgroundObject>&);
};

}
