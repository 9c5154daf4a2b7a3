// One more boost for the start of a level, and it is taken along.
#pragma once

#include "goods/adverts/AdvertisementWatchCompleteAction.h"
#include "presentation/adverts/AdvertisementPreingameBoostController.h"
#include "presentation/popups/PreingameBoostShelf.h"

namespace game {

class AddPreIngameBoostAdvertisementAction : public AdvertisementWatchCompleteAction {
public:
    Ref<AdvertisementPreingameBoostController> basePreingameBoostController;
    Ref<PreingameBoostShelf> shelf;

    Action<> payment() override;
    void onWatchSuccessfullyComplete() override;
    static void describe(Describe<AddPreIngameBoostAdvertisementAction>&);
};

}
