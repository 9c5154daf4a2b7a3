/*
 * Joins the save of an account with that of a device and checks which side wins for each variable.
 * A name the account has is kept whichever story is further, while progress comes from the side
 * that is further. The same holds for a save in one piece and for one kept variable by variable.
 */
#include "quests/model/StoryOfTwo.h"

#include "dialogue/DialogueLua.h"
#include "dialogue/PersistentDataManager.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

TEST(StoryOfTwo, keepsTheNameOfTheAccountAndTheStoryThatIsFurther) {
    TestGame game;
    const std::string
        account = R"(Variable["Name"]="Ann"; Variable["User_avatar"]=""; Variable["doll"]="seen"; )",
        device = R"(Variable["Name"]="Bob"; Variable["User_avatar"]="seal"; Variable["doll"]="bought"; )";
    for (bool isDeviceFurther : {false, true}) {
        // Resets the tables, or values of the first round could pass for those of the second.
        DialogueLua::initializeTables();
        auto story = StoryOfTwo().join("SAVED_GAME", account, device, isDeviceFurther);
        ASSERT_TRUE(story);
        PersistentDataManager::applySaveData(*story);
        EXPECT_EQ(DialogueLua::getVariable("Name"), "Ann");
        EXPECT_EQ(DialogueLua::getVariable("doll"), isDeviceFurther ? "bought" : "seen");
        EXPECT_EQ(DialogueLua::getVariable("User_avatar"), "seal") << "the account has none";
    }
    auto own = [](const char* variable, const char* account, const char* device, bool isDeviceFurther) {
        return *StoryOfTwo().join(std::string("SAVED_GAME:") + variable, account, device, isDeviceFurther);
    };
    const char *ann = R"(Variable["Name"]="Ann"; )", *bob = R"(Variable["Name"]="Bob"; )",
               *nobody = R"(Variable["Name"]=""; )", *seen = R"(Variable["doll"]="seen"; )",
               *bought = R"(Variable["doll"]="bought"; )";
    EXPECT_EQ(own("Name", ann, bob, true), ann);
    EXPECT_EQ(own("Name", nobody, bob, false), bob);
    EXPECT_EQ(own("doll", seen, bought, true), bought);
    EXPECT_EQ(own("doll", seen, bought, false), seen);
    EXPECT_EQ(own("doll", "", bought, false), bought);
    // A key that is no part of the saved story gets no joined value.
    EXPECT_FALSE(StoryOfTwo().join("rank", "1", "2", true));
}

}
