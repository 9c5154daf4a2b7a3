// What others read in a tournament: the player's name reaches the game server, whenever there is one.
#include "dialogue/DialogueLua.h"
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
    game->seconds(2);
    EXPECT_FALSE(isKnown());
    end();
    server.setFault("");
    start();
    until(isKnown);
}

}
