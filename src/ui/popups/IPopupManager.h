// The way to the popups for all code. See Popup for what happens in which order.
//
//   popups->openPopup("ExitPopup", {.opened = {this, &Board::onExitPopup}, .closed = …});
//
// One that is open already comes to the top. Popups that are asked for together come one after another, each covering
// the one before.
#pragma once

#include "engine/base/Lock.h"
#include "engine/scene/SceneNode.h"
#include "ui/popups/IPurchasing.h"
#include "ui/popups/Popup.h"

namespace game {

struct PopupRequest {
    Action<Ref<Popup>> opened = {};
    Action<Ref<Popup>> closed = {};
    Action<std::string> aborted = {}; // it will not come: exactly one of `opened` and this is called
    std::string context = {};         // where it was asked for, for the game event
    bool hidePreviousPopup = true;
};

class IPopupManager {
public:
    virtual ~IPopupManager() = default;

    virtual void openPopup(const std::string& name, PopupRequest request = {}) = 0;
    // One that sells for money: only while one can buy. Otherwise the player may be told that the store is out of reach;
    // `aborted` isn't called.
    virtual PurchasingAvailability tryOpenShopPopup(const std::string& name, PopupRequest request = {},
                                                    bool showInfoPopupOnFailure = true) = 0;
    virtual void closePopup(Ref<Popup> popup, bool isOpenNewPopup = false) = 0;

    virtual Ref<Popup> activePopup() const = 0; // the one on top; absent when there is none
    virtual bool isPopupOpening() const = 0;
    virtual bool isPopupOpenedOrOpening() const = 0;
    virtual bool isPopupOpened(const std::string& name) const = 0; // or asked for
    virtual bool isPopupActive(const std::string& name) const = 0;

    Event<std::string> openPopupStarted, openPopupFailed;
    Event<Ref<Popup>> openingPopup, setPopupEventHandler;
    Event<> closePopupStarted;     // the last one closes
    Event<Ref<Popup>> popupClosed; // and is gone from the screen
};

// Keeps the player's fingers off the screen.
class IUILocker {
public:
    virtual ~IUILocker() = default;
    // As long as the token lives. The visible one shows that the player has to wait.
    [[nodiscard]] virtual Lock lockGui(bool isInvisibleLocker = true) = 0;
};

class IPopupParentProvider {
public:
    virtual ~IPopupParentProvider() = default;
    virtual Ref<SceneNode> popupParent() const = 0;
};

}
