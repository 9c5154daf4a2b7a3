// What the player sees of the lobby, for tests of other subjects.
#pragma once

#include "lobby/panels/BigPlayButton.h"

namespace game {

struct LobbyScreen {
    static bool isThere() { return bool(Scenes::find<BigPlayButton>()); }
    static std::string nextLevel() { // on the button that plays it
        auto button = Scenes::find<BigPlayButton>();
        return button ? button->levelLabel->text : "no lobby";
    }
};

}
