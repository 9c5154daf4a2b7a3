// What has to be there before the player sees a new scene is done behind the loading screen:
//
//   co_yield LoadingScreen::holdDuring(loadMap());
#pragma once

#include "core/game.h"
#include "engine/base/Steplet.h"

namespace game {

class LoadingScreen {
public:
    // Without one it is done all the same. When it fails that is logged, and the screen goes.
    static Steplet holdDuring(Steplet work);
};

}
