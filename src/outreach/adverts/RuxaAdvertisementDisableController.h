// The island then no longer offers to end them.
#pragma once

#include "outreach/adverts/AdvertisementDisableController.h"

namespace game {

class RuxaAdvertisementDisableController : public AdvertisementDisableController {
public:
    static void describe(Describe<RuxaAdvertisementDisableController>&);

protected:
    void update() override;
};

}
