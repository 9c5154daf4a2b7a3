// Opens all episodes of the main season when its scene starts.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class AllEpisodeUnlockingController : public Scriptlet {
public:
    void onStart() override { unlockAllEpisodes(); }
    void unlockAllEpisodes();
    static void describe(Describe<AllEpisodeUnlockingController>&);
};

}
