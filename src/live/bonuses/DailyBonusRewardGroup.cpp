/*
 * Turns one group of the parameters into products, by day and alternative. A reward that can't be
 * read costs only itself; a day that loses all of its rewards stays in its place, empty, and
 * isWhole then tells the collection to refuse the group.
 */
#include "live/bonuses/DailyBonusRewardGroup.h"

#include "engine/base/Guard.h"
#include "engine/base/Text.h"
#include "models/config/DailyBonusProductModificationsBehaviour.h"
#include "models/config/SimpleModificationsStringParser.h"

namespace game {

DailyBonusRewardGroup::DailyBonusRewardGroup(const GameParametersCollection& parameters)
    : name(parameters.getString("name", "noname")), levelStart(parameters.getInt("levelStart", 0)),
      levelEnd(parameters.getInt("levelEnd", std::numeric_limits<int>::max())),
      weight(parameters.getFloat("weight", 1)) {
    auto rewards = parameters["rewards"];
    for (int day = 0; day < rewards.count(); ++day) {
        // Added before its rewards are read, so that the index remains the day even if none of
        // them is usable.
        auto& alternatives = products.emplace_back();
        for (int i = 0; i < rewards[day].count(); ++i)
            guarded([&] {
                // The name keeps the place in the parameters, "legacy_0_2" for the first day's
                // third reward, even when one before it was left out and its index here is lower.
                alternatives.push_back(
                    createProduct(Text::format("{0}_{1}_{2}", name, day, i), rewards[day].getString(i)));
            });
    }
}

bool DailyBonusRewardGroup::isWhole() const {
    return !products.empty() && std::ranges::none_of(products, [](auto& day) { return day.empty(); });
}

std::shared_ptr<ProductModel> DailyBonusRewardGroup::createProduct(const std::string& productName,
                                                                   const std::string& modificationsString) {
    auto product = std::make_shared<ProductModel>(
        -1, productName, std::make_shared<DailyBonusProductModificationsBehaviour>());
    product->setModifications(SimpleModificationsStringParser::parseString(modificationsString));
    return product;
}

}
