// What a ResourceViewFactoryMap builds: the picture of one resource, or of several together.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class AbstractResourceView : public Scriptlet {
public:
    static void describe(Describe<AbstractResourceView>&);
};

}
