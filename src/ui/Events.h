// What the user interface tells; core/eventbus/GameEvents.h says how.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game {

// What opening and closing have in common. It has no eventName; the derived events bring their
// own.
struct PopupEvent {
    std::string popupType, popupName; // the class, and what it was asked for by
    static void describe(Describe<PopupEvent>&);
};

struct PopupOpened : PopupEvent {
    static constexpr const char* eventName = "PopupManager.openPopup";
    std::string openId;
    std::optional<std::string> context;
    static void describe(Describe<PopupOpened>&);
};

// Adds no field and inherits describe, so it carries just the type and the name.
struct PopupClosed : PopupEvent {
    static constexpr const char* eventName = "PopupManager.closePopup";
};

struct ShopPopupTried {
    static constexpr const char* eventName = "PopupManager.TryOpenShopPopup";
    std::string popupName;
    static void describe(Describe<ShopPopupTried>&);
};

// Its eventName hides the inherited one, so which name is read depends on the static type.
struct ShopPopupRefused : ShopPopupTried {
    static constexpr const char* eventName = "PopupManager.FailedToOpenShopPopup";
    std::string reason;
    static void describe(Describe<ShopPopupRefused>&);
};

// Must stay an aggregate without constructors, because the events below fill it with designated
// initialisers. Those have to follow the order of the fields, and what they leave out keeps the
// default given here.
struct SettingsEvent {
    std::string type = "DesignEvent", category = "Settings", subCategory = {}, result = {}, scene = {};
    static void describe(Describe<SettingsEvent>&);
};

// For the scene "Map" the fields are "DesignEvent", "Settings", "Panel", "Open" and "Map"; the
// first two are the defaults.
struct SettingsOpened : SettingsEvent { // the sheet at hand
    static constexpr const char* eventName = "Settings.Panel";
    explicit SettingsOpened(std::string scene)
        : SettingsEvent{.subCategory = "Panel", .result = "Open", .scene = std::move(scene)} {}
};

// Differs from the one above in its eventName, subCategory and result.
struct ReportWritten : SettingsEvent { // to the makers of the game
    static constexpr const char* eventName = "Settings.Report";
    explicit ReportWritten(std::string scene)
        : SettingsEvent{.subCategory = "Report", .result = "Click", .scene = std::move(scene)} {}
};

}
