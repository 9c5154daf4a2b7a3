// The picture of an offer: when all its pieces are there, they join up.
#pragma once

#include "shop/special/SpecialOfferImageFragment.h"

namespace game {

class SpecialOfferImage : public Scriptlet {
public:
    std::vector<Ref<SpecialOfferImageFragment>> imageFragments;
    std::string mergeSound;

    Event<Ref<SpecialOfferImage>> imageMerged; // once

    void init();

    void onDestroy() override;
    static void describe(Describe<SpecialOfferImage>&);

private:
    void tryMergeFragments();
    void onFragmentMerged();
};

// The one for SpecialOfferPopupVexelUI.
class SpecialOfferImageVexelUI : public SpecialOfferImage {
public:
    static void describe(Describe<SpecialOfferImageVexelUI>&);
};

}
