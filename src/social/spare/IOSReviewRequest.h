// Asks for a review without leaving the game. No platform that the game runs on has this.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class IOSReviewRequest : public Scriptlet {
public:
    void request() {}
    static void describe(Describe<IOSReviewRequest>&);
};

}
