/*
 * Turns the race's reward lists in the game parameters into one product for each place, counted
 * from 0, and hands them out by that index.
 */
#include "live/events/skyrace/SkyRaceRewardsController.h"

#include "core/registry/ComponentProvider.h"
#include "data/parameters/GameParameters.h"
#include "models/config/SimpleModificationsStringParser.h"

namespace game {

DESCRIBE(SkyRaceRewardsController) { d.base<Scriptlet>(); }

void SkyRaceRewardsController::init() {
    rewards_.clear();
    auto parameters = D::i<GameParameters>();
    if (!parameters) return;
    for (auto& place : parameters->data().toJson("skyRaceRewards").childs()) {
        std::string goods;
        // Each part gets a comma after it, the last one too: "gold=120" and
        // "life=infinite_until:3600" become "gold=120,life=infinite_until:3600,".
        for (auto& part : place["reward"].childs()) goods += part.value() + ",";
        auto product =
            std::make_shared<ProductModel>(-1, "sky_race_reward_" + Text::toText(int(rewards_.size())));
        product->setModifications(SimpleModificationsStringParser::parseString(goods));
        rewards_.push_back(std::move(product));
    }
}

std::shared_ptr<ProductModel> SkyRaceRewardsController::getRewardByPlaceIndx(int index) const {
    return index >= 0 && index < int(rewards_.size()) ? rewards_[size_t(index)] : nullptr;
}

}
