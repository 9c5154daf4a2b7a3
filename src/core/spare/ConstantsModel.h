// What is the same in every build.
#pragma once

#include "core/game.h"

namespace game {

struct ConstantsModel {
    static constexpr int baseLvlNumber = 0;
    static constexpr int fieldInGameMaxWidth = 12, fieldInGameMaxHeight = 9;
    static constexpr bool alwaysShowWinPopup = true;
    static constexpr const char* iapPrefix = "marovine."; // of product ids in the stores
};

}
