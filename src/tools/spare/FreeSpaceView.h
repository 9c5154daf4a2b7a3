// How much room the disk has for the player: free, in use, and in all, in megabytes.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

class FreeSpaceView : public Scriptlet {
public:
    Ref<Label> label;

    void onStart() override;
    static void describe(Describe<FreeSpaceView>&);
};

}
