/*
 * Turns one group of the parameters into products with weights, and draws from them. The
 * constructor throws for the first unusable reward, so a finished group has at least one and each
 * has goods. rollIndex() relies on that.
 */
#include "live/bonuses/RandomDailyBonusRewardGroup.h"

#include "core/registry/ComponentProvider.h"
#include "data/resources/BaseResourcesController.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "models/config/DailyBonusProductModificationsBehaviour.h"
#include "models/config/SimpleModificationsStringParser.h"

namespace game {

// The first of the goods decides for the whole product; without a resources controller nothing can
// be doubled.
static bool canBeDoubled(const ProductModel& product) {
    auto resources = D::i<BaseResourcesController>();
    auto goods = product.modifications();
    return resources && !goods.empty() && resources->canResourceBeDoubled(goods.front()->model_name_id);
}

RandomDailyBonusRewardGroup::RandomDailyBonusRewardGroup(const GameParametersCollection& parameters) {
    std::string name = parameters.getString("name", "noname");
    auto rewards = parameters["rewards"];
    for (int i = 0; i < rewards.count(); ++i) {
        float weight = rewards[i].getFloat("weight", -1);
        auto goods = SimpleModificationsStringParser::parseString(rewards[i]["reward"].getString(0));
        // A missing weight reads as -1 and is refused. Written with a negation so that NaN is
        // refused too; 0 passes.
        if (!(weight >= 0) || goods.empty())
            throw Error(Text::format("The reward {0} of the group {1} lacks a weight or goods.", i, name));
        auto product =
            std::make_shared<ProductModel>(-1, Text::format("random_daily_{0}_{1}", name, i),
                                           std::make_shared<DailyBonusProductModificationsBehaviour>());
        product->setModifications(std::move(goods));
        rewards_.push_back({product, weight, canBeDoubled(*product)});
    }
    if (rewards_.empty()) throw Error("The group " + name + " has no rewards.");
}

int RandomDailyBonusRewardGroup::rollIndex() const {
    float total = 0;
    for (auto& reward : rewards_) total += reward.weight;
    float place = Random::shared().range(0.f, total);
    for (int i = 0; i < int(rewards_.size()); ++i) {
        if (place < rewards_[size_t(i)].weight) return i;
        place -= rewards_[size_t(i)].weight;
    }
    // Reached when rounding leaves the place at the very end, or when all weights are 0.
    return int(rewards_.size()) - 1;
}

}
