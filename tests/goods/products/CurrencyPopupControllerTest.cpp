/*
 * Checks which popup sells gold and coins, and how names given to init replace the usual ones. The
 * choice depends on the days since the install date in the profile, so the test moves the clock,
 * which it has to reset at the end.
 */
#include "goods/products/CurrencyPopupController.h"

#include "data/profile/UserProfileController.h"
#include "tests/support/TestGame.h"
#include "tests/support/TestPopups.h"

#include <gtest/gtest.h>

namespace game {

TEST(CurrencyPopupController, sellsWithADiscountInTheFirstDays) {
    TestGame game;
    auto popups = TestPopups::create();
    auto shop = SceneNode::create("Shop")->add<CurrencyPopupController>();
    EXPECT_EQ(shop->activeGoldsPopupName(), "BuyGolds/bv_BuyGoldsPopup") << "nobody knows the player yet";
    auto profile = SceneNode::create("Profile")->add<UserProfileController>();
    profile->init();
    game.seconds(0.5);
    // Day 2 still has the sale and day 4 doesn't. The clock stays at day 4 afterwards, and the
    // check of the usual gold popup below relies on that.
    for (auto& [day, name] :
         {std::pair(2, "BuyGolds/bv_BuyGoldsPopupSale"), {4, "BuyGolds/bv_BuyGoldsPopup"}}) {
        DateTimeProvider::setUtcNow(profile->userProfile()->appInstallDate() + std::chrono::days(day));
        EXPECT_EQ(shop->activeGoldsPopupName(), name);
    }

    shop->init("", "", "Coins", "");
    EXPECT_EQ(shop->activeCoinsPopupName(), "Coins");
    EXPECT_EQ(shop->activeGoldsPopupName(), "BuyGolds/bv_BuyGoldsPopup") << "an empty name changes nothing";
    // A single name stands for both gold and coins.
    shop->init("Everything");
    shop->openGoldsPopup();
    shop->openCoinsPopup();
    EXPECT_EQ(popups->names(), (std::vector<std::string>{"Everything", "Everything"}));
    DateTimeProvider::reset();
}

}
