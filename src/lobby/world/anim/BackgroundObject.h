// A thing with states that belongs to the background, such as rocks in the sea: always behind everything that stands on
// tiles, in an order of its own.
#pragma once

#include "lobby/world/objects/IsoStaticObject.h"

namespace game {

class BackgroundObject : public IsoStaticObject {
public:
    int depth = 0; // a larger one is nearer

    void onEnable() override;
    static void describe(Describe<BackgroundObject>&);
};

}
