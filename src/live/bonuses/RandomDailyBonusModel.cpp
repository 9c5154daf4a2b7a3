/*
 * Reads the bonus parameters and refuses, by throwing, those without a reset hour, a level or any
 * reward group.
 */
#include "live/bonuses/RandomDailyBonusModel.h"

namespace game {

static int needed(const GameParametersCollection& parameters, const char* key) {
    int value = parameters.getInt(key, -1);
    if (value < 0) throw Error("The gift boxes lack \"" + std::string(key) + "\".");
    return value;
}

// userData_ keeps a reference to rewardGroups_, which is declared before it and filled only in the
// body. The groups must therefore stay in this object.
RandomDailyBonusModel::RandomDailyBonusModel(const GameParametersCollection& parameters)
    : needToShowPopup_(parameters.getString("showPopup") == "true"),
      userData_(needed(parameters, "resetHour"), needed(parameters, "availableFromLevel"), rewardGroups_) {
    auto groups = parameters["rewardGroups"];
    for (int i = 0; i < groups.count(); ++i) rewardGroups_.emplace_back(groups[i]);
    if (rewardGroups_.empty()) throw Error("The gift boxes have nothing in them.");
}

}
