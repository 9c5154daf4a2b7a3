// The version of the shipped parameters: their sum, by the packer. Another one replaces the player's copy.
#pragma once

#include "core/registry/SingletonAssetlet.h"

namespace game {

class GameParametersVersion : public SingletonAssetlet<GameParametersVersion> {
public:
    int version = 1;
    static void describe(Describe<GameParametersVersion>&);
};

}
