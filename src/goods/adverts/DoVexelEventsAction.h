#pragma once

#include "engine/base/UiEvent.h"
#include "goods/adverts/AdvertisementWatchCompleteAction.h"

namespace game {

// Runs what the scene has set.
class DoVexelEventsAction : public AdvertisementWatchCompleteAction {
public:
    UiEvent vexelEvent;

    void onWatchSuccessfullyComplete() override { vexelEvent.raise(); }
    static void describe(Describe<DoVexelEventsAction>&);
};

}
