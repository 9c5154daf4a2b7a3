// The button of a special offer beside the island, with the picture of what it sells first.
#pragma once

#include "engine/ui/Image.h"
#include "lobby/panels/BaseLobbyIcon.h"
#include "shop/special/SpecialOfferModel.h"

namespace game {

class SpecialOfferIcon : public BaseLobbyIcon {
public:
    Ref<Image> picture;

    void setup(const SpecialOfferModel& offer);

    static void describe(Describe<SpecialOfferIcon>&);
};

}
