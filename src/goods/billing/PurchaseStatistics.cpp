/*
 * Recomputes the profile's purchase figures from the whole journal at each call instead of adding
 * to them, so that calling it again counts nothing twice. An empty journal ends it early, which
 * also keeps the average from dividing by zero.
 */
#include "goods/billing/PurchaseStatistics.h"

#include "data/profile/UserProfileController.h"
#include "goods/billing/PurchaseJournal.h"

namespace game {

void PurchaseStatistics::update(const PurchaseJournal& journal) {
    auto controller = UserProfileController::instance();
    auto bought = journal.purchases();
    if (!controller || bought.empty()) return;
    auto& profile = *controller->userProfile();
    if (int(bought.size()) < profile.amountProductsBuy()) return;
    double sum = 0, highest = 0;
    std::vector<PurchaseModel> models;
    for (auto& one : bought) {
        sum += one.dollars;
        highest = std::max(highest, one.dollars);
        models.push_back(
            {TimeUtils::unixTimeStamp2DateTime(one.time), one.product, Text::toText(one.dollars)});
    }
    // The journal gives the oldest first, so the last one is the latest. A clock that was set back
    // would give a negative age, hence the 0; 36 hours count as 1 day.
    int64_t latest = bought.back().time, age = std::max<int64_t>(0, TimeUtils::getUnixTimeStamp() - latest);
    profile.setAmountProductsBuy(int(bought.size()));
    profile.setAmountMoneySpentUsd(float(sum));
    profile.setMaxOrderValue(float(highest));
    profile.setAvgPurchaseWeight(float(sum / double(bought.size())));
    profile.setLastPurchase(int(age / TimeUtils::daySeconds));
    profile.setLastPurchaseDateTime(TimeUtils::unixTimeStamp2DateTime(latest));
    profile.setPurchaseModels(std::move(models));
}

}
