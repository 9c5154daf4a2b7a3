// All of them, the best first.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

// One of the friends beside a won level.
class BvLevelCompleteFriend : public Scriptlet {
public:
    Ref<SceneNode> scoreLabel; // the moves that were left

    static void describe(Describe<BvLevelCompleteFriend>&);
};

class BvLevelCompleteFriendsGO : public Scriptlet {
public:
    std::vector<Ref<SceneNode>> friends;

    static void describe(Describe<BvLevelCompleteFriendsGO>&);
};

}
