/*
 * Checks that the first talk starts when the island is entered with an empty saved place, starts
 * again if it was broken off, and stays away once it has been played to its end.
 */
#include "lobby/flow/FirstDay.h"

#include "app/scenes/SceneLoaderManager.h"
#include "story/dialogue/running/DialogueManager.h"
#include "tests/lobby/world/IslandTest.h"

namespace game {

class FirstDayTest : public IslandTest {
protected:
    void enterAgain() {
        SceneLoaderManager::instance()->reloadScene();
        // The limit of 1000 frames keeps a load that does not end from hanging the test.
        for (int i = 0; i < 1000 && SceneLoaderManager::instance()->isLoading(); ++i) game->frames(1);
        game->seconds(4);
    }
};

TEST_F(FirstDayTest, theFirstTalkBeginsByItselfUntilItWasHeardToItsEnd) {
    D::i<PersistentPrefsManager>()->set(FirstDay::placePref, "");
    enterAgain();
    ASSERT_TRUE(DialogueManager::isConversationActive());
    enterAgain();
    ASSERT_TRUE(DialogueManager::isConversationActive()) << "it was broken off";
    EXPECT_EQ(DialogueManager::instance()->lastConversationStarted(), "busy_harbour");

    // Each round skips the current line and takes the first answer, at most 100 times, so the talk
    // runs to its real end rather than being cut off.
    for (int tries = 0; tries < 100 && DialogueManager::isConversationActive(); ++tries) {
        if (auto view = DialogueManager::conversationView()) view->skip();
        if (auto controller = DialogueManager::conversationController()) controller->gotoFirstResponse();
        game->seconds(0.1);
    }
    enterAgain();
    EXPECT_FALSE(DialogueManager::isConversationActive());
}

}
