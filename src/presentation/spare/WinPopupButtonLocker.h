// Buttons beside the popups that can't be used while the popup of a won level is on top.
#pragma once

#include "engine/ui/Button.h"
#include "ui/popups/Popup.h"

namespace game {

class WinPopupButtonLocker : public Scriptlet {
public:
    std::vector<Ref<Button>> buttons;

    void onStart() override;
    static void describe(Describe<WinPopupButtonLocker>&);

private:
    void follow() const;
};

}
