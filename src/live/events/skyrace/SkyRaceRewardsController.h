// What the first three of the sky race get, from the game's parameters:
//
//   "skyRaceRewards": [{"reward": ["gold=120", "life=infinite_until:3600"]}, {"reward": ["gold=70"]}]       by place
#pragma once

#include "data/products/ProductModel.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class SkyRaceRewardsController : public Scriptlet {
public:
    void init();                                                         // throws when one can't be read
    std::shared_ptr<ProductModel> getRewardByPlaceIndx(int index) const; // null: that place has none

    static void describe(Describe<SkyRaceRewardsController>&);

private:
    std::vector<std::shared_ptr<ProductModel>> rewards_;
};

}
