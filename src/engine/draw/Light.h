// Keeps its values for those who ask; what tints the world is Scenes::ambient.
#pragma once

#include "engine/base/Colour.h"
#include "engine/scene/Scriptlet.h"

namespace engine {

class Light : public Scriptlet {
public:
    Colour colour;
    float intensity = 1;
    static void describe(Describe<Light>&);
};

}
