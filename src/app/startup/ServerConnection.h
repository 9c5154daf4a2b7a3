// The road to the game server, and the log-in of this device. Nothing waits for it.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/base/Type.h"

namespace game {

class ServerConnection : public IStartService {
public:
    void make() override;
    static void describe(Describe<ServerConnection>&);
};

}
