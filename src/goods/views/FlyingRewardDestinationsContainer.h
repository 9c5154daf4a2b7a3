// Where rewards can fly to now, by the names of what is counted there.
#pragma once

#include "data/entities/UDModification.h"
#include "goods/views/FlyingRewardDestination.h"

namespace game {

class FlyingRewardDestinationsContainer : public Scriptlet {
public:
    // The one that was switched on last; absent when there is none.
    Ref<FlyingRewardDestination> getDestination(const std::string& name) const;

    void addDestination(const Ref<FlyingRewardDestination>& destination);
    void removeDestination(const Ref<FlyingRewardDestination>& destination);

    // The counters of these names stay as they are, each until something lands there, all until the token goes. For who
    // pays first and shows it then.
    [[nodiscard]] Lock freeze(const std::set<std::string>& names) const;
    [[nodiscard]] Lock freeze(const UDModifications& goods) const;

    static void describe(Describe<FlyingRewardDestinationsContainer>&);

private:
    std::map<std::string, std::vector<Ref<FlyingRewardDestination>>> destinations_;
};

}
