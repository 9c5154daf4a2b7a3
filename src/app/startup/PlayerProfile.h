// The player's profile, with what the levels ask of it.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/base/Type.h"

namespace game {

class PlayerProfile : public IStartService {
public:
    void make() override;
    static void describe(Describe<PlayerProfile>&);
};

}
