// Opens a window, which may show what the film has brought.
#pragma once

#include "engine/base/UiEvent.h"
#include "goods/adverts/AdvertisementWatchCompleteAction.h"

namespace game {

class OpenPopupAdvertisementAction : public AdvertisementWatchCompleteAction {
public:
    std::string popupName;
    std::vector<Ref<Scriptlet>> parameters; // for the window
    UiEvent onPopupOpened, onPopupClosed;

    void onWatchSuccessfullyComplete() override;
    static void describe(Describe<OpenPopupAdvertisementAction>&);
};

}
