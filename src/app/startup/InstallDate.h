// Notes when the game was first started on this device.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/base/Type.h"

namespace game {

class InstallDate : public IStartService {
public:
    void make() override;
    static void describe(Describe<InstallDate>&);
};

}
