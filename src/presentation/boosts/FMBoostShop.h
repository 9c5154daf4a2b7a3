// Sells the tools of a level, and gives the first one of each away. Who has none left and taps the button is offered more; what was
// bought is in hand at once.
#pragma once

#include "level/boosts/BoostSwitcher.h"

namespace game {

class FMBoostShop : public Scriptlet {
public:
    void init(const Ref<BoostSwitcher>& boosts);
    void giveFirst(); // of the next one that has opened, one a level; its lesson tells of it

    static void describe(Describe<FMBoostShop>&);

private:
    void offer(const Ref<Boost>& boost);
    void onClosed();

    Ref<BoostSwitcher> boosts_;
    Ref<Boost> offered_;
};

}
