// "Your purchase is here": what a store has delivered when nobody waited for it any more. It is the player's already; taking
// it only lets it fly to where it is counted.
#pragma once

#include "goods/views/ResourceViewFactoryMap.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class ArrivedPurchasesPopup : public VexelUIPopup {
public:
    Ref<ResourceViewFactoryMap> factory;

    void init(const UDModifications& goods);
    void onCloseButton() override;

    static void describe(Describe<ArrivedPurchasesPopup>&);
};

}
