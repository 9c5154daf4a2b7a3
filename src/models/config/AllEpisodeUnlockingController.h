// Opens all episodes of the main season when its scene starts.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class AllEpisodeUnlockingController : public Scriptlet {
public:
    void onStart() override { UnlockAllEpisodes(); }
    void UnlockAllEpisodes();
    static void describe(Describe<AllEpisodeUnlockingController>&);
};

}
