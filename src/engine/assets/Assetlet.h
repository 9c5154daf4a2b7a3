// A data asset: a record of the game with described fields, loaded by name.
//
//   class ScenesContainer : public Assetlet { public: std::vector<SceneDescription> scenes; … };
//   auto scenes = Assets::load<ScenesContainer>("ScenesContainer");
#pragma once

#include "engine/assets/Asset.h"

namespace engine {

class Assetlet : public Asset {
public:
    static void describe(Describe<Assetlet>&);
};

}
