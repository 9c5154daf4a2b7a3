/*
 * Feeds hand-written log-in answers to a checker bound to one session and asks after each whether
 * the server's progress has to be loaded. The checker is not ready before the first answer, nor
 * after a failed log-in.
 */
#include "app/login/BaseBrokenUserDataChecker.h"

#include "engine/scene/Scenes.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

TEST(BrokenUserDataTest, theServersProgressIsFetchedWhenItIsFurtherOrWhenTheServerSaysSo) {
    TestGame game(TestGame::withContent());
    Scenes::load("Logo");
    game.seconds(1); // a new player, at level 1
    auto session = std::make_shared<CommonAuthorizationServerApi>("https://game.example", "device");
    auto checker = std::make_shared<BaseBrokenUserDataChecker>();
    checker->init(session);
    EXPECT_FALSE(checker->isReadyToCheck());
    // The player stands at level 1, so rank 1 is no further and rank 9 is. The last row has the
    // equal rank again, and there the flag alone turns the result to true.
    for (auto [answer, isNeeded] : {std::pair(R"({"token": "t"})", false),
                                    {R"({"rank": 1})", false},
                                    {R"({"rank": 9})", true},
                                    {R"({"rank": 1, "shouldReload": true})", true}}) {
        session->loginSuccessCompletedEvent().raise(JSONNode::parse(answer));
        EXPECT_EQ(checker->checkProgressLoadNecessity(), isNeeded) << answer;
    }
    // The answer with the flag is still the latest one here, so it is onReloaded that turns the
    // same question to false.
    checker->onReloaded();
    EXPECT_FALSE(checker->checkProgressLoadNecessity()) << "once is enough";
    session->loginFailedCompletedEvent.raise({});
    EXPECT_FALSE(checker->isReadyToCheck());
}

}
