/*
 * Looks up popups in the game's content by name, where the part after the last slash decides, so a
 * name that ends in a slash finds nothing.
 */
#include "ui/popups/PopupsList.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

TEST(PopupsList, findsAPopupByTheLastPartOfItsName) {
    TestGame game(TestGame::withContent());
    auto& list = *PopupsList::instance();
    EXPECT_EQ(list.getInfoByName("Offers/fm_GetLifesPopup").link.fullPath,
              "Popups/GetLifes/fm_GetLifesPopup.blueprint");
    EXPECT_TRUE(list.isPopupExist("QuestionPopup"));
    EXPECT_FALSE(list.isPopupExist("Offers/"));
    EXPECT_FALSE(list.isPopupExist("NoSuchPopup"));
}

}
