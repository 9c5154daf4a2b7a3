// Lets other buttons of the lobby play, too.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class BigPlayButtonMirror : public Scriptlet {
public:
    bool useChestPlayButton = false; // what playClick presses

    void playClick();
    // Each does nothing where the scene has no such button.
    void playLevelsClick();
    void playChestsClick();
    void playDarkModeClick();

    static void describe(Describe<BigPlayButtonMirror>&);
};

}
