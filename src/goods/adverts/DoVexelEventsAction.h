// Runs what the scene has set.
#pragma once

#include "engine/base/UiEvent.h"
#include "goods/adverts/AdvertisementWatchCompleteAction.h"

namespace game {

// Raises a UiEvent after a successful watch; it pays nothing and does nothing on a failure, as the
// base's empty methods stay.
class DoVexelEventsAction : public AdvertisementWatchCompleteAction {
public:
    UiEvent vexelEvent;

    void onWatchSuccessfullyComplete() override { vexelEvent.raise(); }
    static void describe(Describe<DoVexelEventsAction>&);
};

}
