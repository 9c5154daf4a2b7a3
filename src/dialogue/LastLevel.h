// Tells the story's scripts how the last level ended: their variable "level" is "won" or "lost".
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/base/Type.h"

namespace game {

class LastLevel : public IStartService {
public:
    static constexpr const char *variable = "level", *won = "won", *lost = "lost";

    void make() override;
    static void describe(Describe<LastLevel>&);
};

}
