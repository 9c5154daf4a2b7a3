/*
 * The first test checks the names in the shipped content; the second fills an empty set of
 * constants by hand to see which rule wins when several fit.
 */
#include "ui/widgets/GameAnalyticsConstants.h"

#include "core/settings/ScenesContainer.h"
#include "tests/support/TestGame.h"
#include "tests/support/TestPopups.h"

#include <gtest/gtest.h>

namespace game {

TEST(GameAnalyticsConstantsTest, whatTheGameShipsHasItsNames) {
    TestGame game(TestGame::withContent());
    auto names = GameAnalyticsConstants::instance();
    EXPECT_EQ(names->toGAId("lives_unlim"), "lives_unlim_3day");
    // An id without an entry is passed on as it is.
    EXPECT_EQ(names->toGAId("hammer"), "hammer");
    EXPECT_EQ(names->getItemTypeById("gold_pack_6"), "buyGold");
    EXPECT_EQ(names->getItemTypeById("accessToBonusLevel"), "accessToBonusLevel");
    EXPECT_EQ(names->getItemTypeById(""), "Unknown");
    EXPECT_EQ(names->convertResourceName("star"), "unlocker");
    EXPECT_TRUE(names->checkForSendability("star"));
    // Scene names that are not known fall back to "Unknown".
    for (auto [scene, cart] : {std::pair("Level", "Ingame"), {"lobby", "Lobby"}, {"Moon", "Unknown"}})
        EXPECT_EQ(GameAnalyticsConstants::getCartBySceneName(scene), cart);
}

TEST(GameAnalyticsConstantsTest, idsCanHaveNamesByTheirBeginningAndByThePopup) {
    TestGame game;
    GameAnalyticsConstants names;
    names.productIdToGAId = {{"pack_own", "pack_own"}};
    names.idSubStrs = {{"pack_", "pack"}, {"pack_o", "later"}};
    // The id has an exact entry and fits both beginnings. Beginnings go before the exact entry,
    // and the first that fits wins, even though "pack_o" is longer.
    EXPECT_EQ(names.toGAId("pack_own"), "pack");
    // The ending is added only to this item, and only once the named popup has been opened.
    names.itemIdMods = {{"moves", "PreLosePopup", "_late"}};
    auto popups = TestPopups::create();
    EXPECT_EQ(names.modifyItemId("moves"), "moves");
    popups->openPopup("PreLosePopup");
    EXPECT_EQ(names.modifyItemId("moves"), "moves_late");
    EXPECT_EQ(names.modifyItemId("seconds"), "seconds");
}

}
