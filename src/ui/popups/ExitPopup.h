#pragma once

#include "ui/popups/VexelUIPopup.h"

namespace game {

// Whether to leave the game.
class ExitPopup : public VexelUIPopup {
public:
    void clickYes();
    static void describe(Describe<ExitPopup>&);
};

}
