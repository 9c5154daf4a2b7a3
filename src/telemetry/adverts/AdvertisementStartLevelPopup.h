#pragma once

#include "goods/views/ResourceViewFactoryMap.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

// Shows which boost a film has brought, and lets it fly to the others.
class AdvertisementStartLevelPopup : public VexelUIPopup {
public:
    Ref<ResourceViewFactoryMap> factoryMap;

    void objectiveInit(const PopupArguments& arguments) override; // an AdvertisementPreingameBoostController
    static void describe(Describe<AdvertisementStartLevelPopup>&);

protected:
    void onHide(PopupState previous, bool isSilent) override;
};

}
