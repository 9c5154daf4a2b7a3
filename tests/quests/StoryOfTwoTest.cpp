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
        DialogueLua::initializeTables();
        auto story = StoryOfTwo().join("SAVED_GAME", account, device, isDeviceFurther);
        ASSERT_TRUE(story);
        PersistentDataManager::applySaveData(*story);
        EXPECT_EQ(DialogueLua::getVariable("Name"), "Ann");
        EXPECT_EQ(DialogueLua::getVariable("doll"), isDeviceFurther ? "bought" : "seen");
        EXPECT_EQ(DialogueLua::getVariable("User_avatar"), "seal") << "the account has none";
    }
    EXPECT_FALSE(StoryOfTwo().join("rank", "1", "2", true));
}

}
