// The window of a free reward.
#pragma once

#include "live/bonuses/BonusModel.h"
#include "ui/popups/BusyPopup.h"

namespace game {

class BonusPopup : public BusyPopup {
public:
    virtual void init(std::shared_ptr<BonusModel> model) = 0;
    static void describe(Describe<BonusPopup>&);
};

}
