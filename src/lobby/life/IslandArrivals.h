// Brings people to the island when the story has come so far, and leaves away whom the story has sent away. Who is there keeps
// their place.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class IslandArrivals : public Scriptlet {
public:
    void onStart() override;
    static void describe(Describe<IslandArrivals>&);

private:
    void welcome();
};

}
