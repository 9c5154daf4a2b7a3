// The rewards of a row of days, for players of certain levels. Each day has alternatives, one of which is drawn.
#pragma once

#include "data/parameters/GameParametersCollection.h"
#include "data/products/ProductModel.h"

namespace game {

class DailyBonusRewardGroup {
public:
    // What can't be read is told to the log, and left out.
    explicit DailyBonusRewardGroup(const GameParametersCollection& parameters);

    std::string name;
    int levelStart = 0, levelEnd = 0;
    float weight = 1;
    std::vector<std::vector<std::shared_ptr<ProductModel>>> products; // by day

    int totalRewardDays() const { return int(products.size()); }
    bool isAvailable(int userLevel) const {
        return weight > 0 && levelStart <= userLevel && userLevel <= levelEnd;
    }
    bool isWhole() const; // each day has something

private:
    static std::shared_ptr<ProductModel> createProduct(const std::string& productName,
                                                       const std::string& modificationsString);
};

}
