#pragma once

#include "core/game.h"

namespace game {

// What is the same in every build.
struct ConstantsModel {
    static constexpr int BaseLvlNumber = 0;
    static constexpr int FieldInGameMaxWidth = 12, FieldInGameMaxHeight = 9;
    static constexpr bool AlwaysShowWinPopup = true;
    static constexpr const char* IAPPrefix = "marovine."; // of product ids in the stores
};

}
