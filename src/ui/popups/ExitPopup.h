#pragma once

#include "ui/popups/VexelUIPopup.h"

namespace game {

// Whether to leave the game.
class ExitPopup : public VexelUIPopup {
public:
    void ClickYes();
    static void describe(Describe<ExitPopup>&);
};

}
