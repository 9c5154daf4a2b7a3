// Flies in a bow from where a person of the island stands to the place of its own node, and is gone there.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class LeapFrom : public Scriptlet {
public:
    std::string person;
    float seconds = 0.35f;
    float height = 0.5f; // of the bow, in units of the world

    void onStart() override;
    static void describe(Describe<LeapFrom>&);
};

}
