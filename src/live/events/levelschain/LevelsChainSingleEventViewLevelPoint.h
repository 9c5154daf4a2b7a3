// A level on a map: ahead, or won.
#pragma once

#include "core/game.h"
#include "engine/ui/Button.h"

namespace game {

class LevelsChainSingleEventViewLevelPoint : public Scriptlet {
public:
    Ref<SceneNode> ahead, won;
    Ref<Button> button;
    Vec2 rewardPosition;   // of a gift, from here
    float rewardAside = 0; // what says what is in it, from there
    Vec2 playerPosition;   // likewise, of the player's figure
    std::string sound;     // of its change

    void show(bool isWon);
    void animate(); // it is won now
    void setClickAction(Action<> action);

    static void describe(Describe<LevelsChainSingleEventViewLevelPoint>&);
};

}
