// Conditions of the story that ask the island, as texts:
//
//   "IsCharacterEnabled(captain); CompareIsoDistanceBetween(captain, boat, <=, 3)"
//
// DoesCharacterHaveSavedAnimation(name) is the third one; a distance may also be that to a tile: (name, x, y, <, 5).
#pragma once

#include "core/game.h"

namespace game {

class CustomConditions {
public:
    // An empty text is true. A part that can't be understood makes the whole false, with an error that ends with where
    // the text is from.
    static bool checkCondition(const std::string& conditionString, bool allMustBeTrue,
                               const std::string& fromInfo);
};

}
