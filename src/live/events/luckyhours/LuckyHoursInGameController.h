// Has the show at a level's end pay more.
#pragma once

#include "live/events/framework/BaseSinglePlayerInGameController.h"
#include "live/events/luckyhours/LuckyHours.h"

namespace game {

class LuckyHoursInGameController : public BaseSinglePlayerInGameController<LuckyHours> {
public:
    void onDestroy() override;
    static void describe(Describe<LuckyHoursInGameController>&);

protected:
    void onActivateEvent() override;
    void onDeactivateEvent() override;
};

}
