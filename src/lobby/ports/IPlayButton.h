// The button that plays the next level. S::di finds it.
#pragma once

#include "core/game.h"

namespace game {

class IPlayButton {
public:
    virtual ~IPlayButton() = default;
    virtual void hardClick() = 0;   // as a tap, also while a popup is open
    virtual void updateLevel() = 0; // shows the next one
};

}
