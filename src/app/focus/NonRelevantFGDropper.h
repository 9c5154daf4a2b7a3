// Some focus groups have ended. Their players are offered a fresh start in the present one, with a gift; who doesn't take
// it is asked again at the next start.
//
// The game server moves the player first and forgets the old progress; only then it goes here, too. The gifts are noted
// before that, so that no end of the program costs one.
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

    static constexpr int goldInPlaceOfGift = 500; // of one that the catalogue doesn't know

    void make() override; // looks once the player is in the lobby
    static void describe(Describe<NonRelevantFGDropper>&);

private:
    static std::string getVariativeRewardProduct(float spentUsd);
    Steplet check();
    void offer();
    Steplet accept(std::string gift);
    Steplet startAnew();
    static void giveReward(const std::string& productName);
};

}
