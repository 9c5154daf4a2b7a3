// Some focus groups have ended. Their players are offered a fresh start in the present one, with a gift; who doesn't take
// it is asked again at the next start.
//
// The game server moves the player first and forgets the old progress; only then it goes here, too. The wish is noted
// before that and the gifts afterwards, so that no end of the program or of the connection costs anything.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/base/Steplet.h"
#include "engine/base/Type.h"

namespace game {

class NonRelevantFGDropper : public IStartService, public std::enable_shared_from_this<NonRelevantFGDropper> {
public:
    static constexpr const char *fgUpdateRewardEventName = "fg_update_reward",
                                *unlimLivesReward = "life_unlim_24h",
                                *popupResource = "ZeroingOutProgress/ZeroingOutProgress", *newFGId = "28";

    static constexpr double retryInterval = 30,   // seconds, when the server didn't answer
        patience = 10;                            // for changes that are still on their way to it
    static constexpr int goldInPlaceOfGift = 500; // of one that the catalogue doesn't know

    void make() override; // looks once the player is in the lobby
    static void describe(Describe<NonRelevantFGDropper>&);

private:
    static std::string getVariativeRewardProduct(float spentUsd);
    Steplet check();
    void offer();
    Steplet accept(std::string gift);
    Steplet askServer(bool isPlayerWaiting);
    static Steplet tell(std::string text);
    Steplet startAnew();
    static void giveReward(const std::string& productName);
};

}
