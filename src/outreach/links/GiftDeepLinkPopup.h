// A bottle that a link has brought, and what was in it.
#pragma once

#include "goods/views/ResourceViewFactoryMap.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class GiftDeepLinkPopup : public VexelUIPopup {
public:
    Ref<ResourceViewFactoryMap> resourceViewFactory;
    float widthOfBottle = 0; // between two things; others lie before it

    Event<> giftMustBeApplied; // the player takes it

    void initGift(const UDModifications& modifications);
    void onGetButtonClicked();

    static void describe(Describe<GiftDeepLinkPopup>&);
};

}
