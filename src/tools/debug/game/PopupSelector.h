// Opens any window in place of the one that is open.
#pragma once

#include "engine/ui/DropDown.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class PopupSelector : public BaseDebugComponent {
public:
    Ref<DropDown> popupsDropDown;

    void updatePopups();
    void openPopup();
    static void describe(Describe<PopupSelector>&);

protected:
    void init() override;
};

}
