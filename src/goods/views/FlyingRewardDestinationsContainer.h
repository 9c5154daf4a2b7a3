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

    // What counts these goods stays as it is, until something lands there or the token goes. For who pays some frames before
    // they fly; what flies does it by itself.
    [[nodiscard]] Lock freeze(const UDModifications& goods) const;

    static void describe(Describe<FlyingRewardDestinationsContainer>&);

private:
    std::map<std::string, std::vector<Ref<FlyingRewardDestination>>> destinations_;
};

}
