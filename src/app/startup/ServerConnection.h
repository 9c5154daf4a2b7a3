// The road to the game server. ModulesController takes it once the lobby is there.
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
