// What others see in a tournament: the player's name and face reach the game server, whenever there is one.
#include "dialogue/DialogueLua.h"
#include "lobby/avatars/UserAvatarContainer.h"
#include "quests/model/FMUserDataBinder.h"
#include "tests/tools/life/OnlineDevices.h"

namespace game {

class PlayerNameTest : public OnlineDevices {};

TEST_F(PlayerNameTest, oneThatWasChosenWithoutANetworkIsToldAfterTheNextStart) {
    auto isKnown = [&] {
        return server.players().find(R"("game_name": "Quackenbusch")") != std::string::npos;
    };
    server.setFault("error /");
    start();
    DialogueLua::setVariable(FMUserDataBinder::nameVariable, "Quackenbusch");
    // Gives the game time to try, as otherwise the missing name would prove nothing.
    game->seconds(2);
    EXPECT_FALSE(isKnown());
    end();
    // The fault ends between the two runs and nobody types the name again, so it can only come
    // from what the first run kept.
    server.setFault("");
    start();
    until(isKnown);
}

TEST_F(PlayerNameTest, aFaceIsToldThoughNoNameWasTyped) {
    start();
    D::i<UserAvatarContainer>()->setCurrentAvatarName("otter");
    until([&] { return server.players().find(R"("photo": "otter")") != std::string::npos; });
    // Asked only once the face has arrived, so the server has already heard from this player.
    EXPECT_EQ(server.players().find("game_name"), std::string::npos);
}

}
