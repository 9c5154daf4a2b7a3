// What scripts can ask of the island, in their table `iso`: distance("a", "b"), distanceToTile("a", x, y) and
// areCharactersEnabled("a", "b", …). A wrong call is logged and answers 0 or false.
#pragma once

namespace game {

class IsoLuaFunctions {
public:
    static void registerModule();
};

}
