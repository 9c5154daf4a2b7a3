// Leads to the friends, or to what there is without a log-in, or without friends.
#pragma once

#include "ui/popups/ButtonControl.h"

namespace game {

class ViralPopupButton : public ButtonControl {
public:
    std::string onlinePopup, offlinePopup, noFriendsPopup;

    void click() override;
    static void describe(Describe<ViralPopupButton>&);
};

}
