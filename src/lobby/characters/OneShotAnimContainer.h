// Animations that the story plays once, by their names.
#pragma once

#include "engine/assets/Assetlet.h"
#include "engine/base/Describe.h"
#include "ui/bundles/AssetReference.h"

namespace game {

class OneShotAnimContainer : public Assetlet {
public:
    std::vector<AssetReference> animations;

    const AssetReference* getAnimationByName(const std::string& name) const; // null: there is none
    static void describe(Describe<OneShotAnimContainer>&);
};

}
