// Opens its popup once on a device: when the player has won all levels before a certain one, but not that one.
#pragma once

#include "ui/spare/PopupConditionAction.h"

namespace game {

class HintAfterLvlCondition : public PopupConditionAction {
public:
    std::string lvlNumber;
    std::string playerPrefsKey; // remembers it

    bool checkCondition() override;
    static void describe(Describe<HintAfterLvlCondition>&);

protected:
    void onPopupOpen(const Ref<Popup>& popup) override;
};

// On web pages it never does.
class WebGLHintAfterLvlCondition : public HintAfterLvlCondition {
public:
    bool checkCondition() override { return false; }
    static void describe(Describe<WebGLHintAfterLvlCondition>&);
};

}
