// What the buttons of the lobby ask of the shop. As long as nobody registers one, they aren't shown.
#pragma once

#include "core/game.h"
#include "ui/popups/IPopupManager.h"

namespace game {

class IShop {
public:
    virtual ~IShop() = default;
    virtual bool isPurchasingAvailable() const = 0;
    virtual void openGoldsPopup(PopupRequest request) = 0;
    virtual void openCoinsPopup(PopupRequest request) = 0;
};

}
