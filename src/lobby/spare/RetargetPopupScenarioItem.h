// Advertises another game. Nobody has said yet when it should, so it never does.
#pragma once

#include "lobby/scenarios/AbstractScenarioItem.h"

namespace game {

class RetargetPopupScenarioItem : public AbstractScenarioItem {
public:
    static constexpr const char* lastRetargetPopup = "lastRetargetPopup"; // Unix time, of this device

    std::string popupName;

    bool checkCondition() override { return false; }
    void execute() override;
    static void describe(Describe<RetargetPopupScenarioItem>&);
};

}
