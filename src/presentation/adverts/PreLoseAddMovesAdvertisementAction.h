// A level that was nearly lost goes on, with what has run out.
#pragma once

#include "goods/adverts/AdvertisementWatchCompleteAction.h"
#include "presentation/popups/PreLoseController.h"

namespace game {

class PreLoseAddMovesAdvertisementAction : public AdvertisementWatchCompleteAction {
public:
    Ref<PreLoseController> preLoseController;

    Action<> payment() override;
    void onWatchSuccessfullyComplete() override;
    static void describe(Describe<PreLoseAddMovesAdvertisementAction>&);
};

}
