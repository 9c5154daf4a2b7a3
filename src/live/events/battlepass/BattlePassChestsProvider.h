// At some stops a chest stands for a gift of several things.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class BattlePassChestsProvider : public Scriptlet {
public:
    std::vector<Ref<SceneNode>> simpleChests,
        goldChests; // one for each of these stops; the first one for all others
    std::vector<int> simpleChestsStages{5, 10, 15, 20, 25, 30}, goldChestsStages{5, 10, 15, 20, 25, 30};

    bool checkChestNecessity(int index, bool isGold); // and shows it

    static void describe(Describe<BattlePassChestsProvider>&);
};

}
