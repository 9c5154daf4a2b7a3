// Shows which boost a film has brought. It is chosen already.
#pragma once

#include "goods/views/ResourceViewFactoryMap.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class AdvertisementStartLevelPopup : public VexelUIPopup {
public:
    Ref<ResourceViewFactoryMap> factoryMap;

    void objectiveInit(const PopupArguments& arguments) override; // an AdvertisementPreingameBoostController
    static void describe(Describe<AdvertisementStartLevelPopup>&);
};

}
