// Buttons that open a popup only at times, or one that they choose.
#pragma once

#include "ui/popups/PopupButton.h"

namespace game {

// While the player may play.
class InGamePopupButton : public PopupButton {
public:
    void click() override;
    static void describe(Describe<InGamePopupButton>&);
};

// While nobody talks.
class ConversationBlockedPopupButton : public PopupButton {
public:
    void click() override;
    static void describe(Describe<ConversationBlockedPopupButton>&);
};

// A popup that sells for money: only while one can buy.
class ShopButton : public PopupButton {
public:
    static void describe(Describe<ShopButton>&);

protected:
    void openPopup(const std::string& popupResource, Action<Ref<Popup>> onOpen,
                   Action<Ref<Popup>> onClose) override;
};

class CoinsPopupButton : public ButtonControl {
public:
    void click() override;
    static void describe(Describe<CoinsPopupButton>&);
};

// The gift of the first session.
class FirstSessionBonusPopupButton : public PopupButton {
public:
    void click() override;
    static void describe(Describe<FirstSessionBonusPopupButton>&);
};

// One popup for who has a "star", another for who has none.
class RumPopupButton : public ButtonControl {
public:
    std::string isResourceEmpty, isResourseNotEmpty;

    void click() override;
    static void describe(Describe<RumPopupButton>&);
};

}
