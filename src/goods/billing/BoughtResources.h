// How much of what was bought for money the player still has, if earned gold is spent first. It is never lost when two
// progresses become one, or when the player begins anew.
//
// Beside the entries of the PurchaseJournal stands how much of each resource is gone: "purchase.spent.gold".
#pragma once

#include "data/entities/UDModification.h"
#include "data/sync/ProgressKnowledge.h"

namespace game {

class BoughtResources : public ProgressKnowledge {
public:
    static std::map<std::string, int> left(); // by resource; what is all gone is left out
    static void count();                      // what was spent since the last time
    static void onApplied(const UDModifications& changes);

    void tell(ProgressFacts& facts) const override;
    std::function<UDModifications()> rescue(const std::set<std::string>& unsent) const override;
    static void describe(Describe<BoughtResources>&);
};

}
