// Whether to leave the game.
#pragma once

#include "ui/popups/VexelUIPopup.h"

namespace game {

class ExitPopup : public VexelUIPopup {
public:
    void clickYes();
    static void describe(Describe<ExitPopup>&);
};

}
