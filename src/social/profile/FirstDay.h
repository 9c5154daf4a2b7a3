// Notes with the player's progress on which day it began.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/base/Type.h"

namespace game {

class FirstDay : public IStartService {
public:
    void make() override {}
    void onDataLoaded() override;
    void onNewProgress() override { onDataLoaded(); }
    static void describe(Describe<FirstDay>&);
};

}
