// Finds what an offer sells to this player, by how often and how much they have paid. Once its window was open, it stays so.
#pragma once

#include "shop/special/SpecialOfferModel.h"

namespace game {

class SegmentSelector {
public:
    // The offer of that name; null: there is none. One that isn't due yet has no products.
    static std::shared_ptr<SpecialOfferModel> offerModel(const std::string& specialOfferName);
    // The first that fits, or the first of all.
    static const Segment& getSegment(const std::vector<Segment>& segments);

private:
    static int getCurrentLevel();
    static bool checkVal(float min, float max, float value);
};

}
