/*
 * Holds the reader of the offer list to refusing a whole text for one fault, and the rounding of
 * numbers to steps of five, with halves going up: 37.4 gives 35, 37.5 gives 40.
 */
#include "shop/offers/OfferModelVersionUtility.h"
#include "shop/offers/OfferProductView.h"
#include "tests/support/TestGame.h"

namespace game {

TEST(OffersFileTest, oneFaultAndThereAreNoOffers) {
    TestGame game;
    auto count = [](const char* text) {
        auto offers = OfferModelVersionUtility::fromJson(text);
        // -1 stands for a refused text and keeps it apart from a valid empty list, which gives 0.
        return offers ? int(offers->size()) : -1;
    };
    EXPECT_EQ(count(R"({"ver": 1, "data": []})"), 0);
    for (auto* text :
         {"", "{", R"({"data": []})", R"({"ver": 0, "data": []})", R"({"ver": 2, "data": []})",
          R"({"ver": 1})", R"({"ver": 1, "data": {}})", R"({"ver": 1, "data": [{"name": "half"}]})"})
        EXPECT_EQ(count(text), -1) << text;
}

TEST(OffersFileTest, whatIsSavedIsToldInStepsOfFive) {
    for (auto [exact, told] : {std::pair(37.4, 35), {37.5, 40}, {50.25, 50}, {75.2, 75}, {1., 0}})
        EXPECT_EQ(OfferProductView::roundFive(exact), told) << exact;
}

}
