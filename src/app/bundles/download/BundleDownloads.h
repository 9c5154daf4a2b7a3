// Begins to fetch what doesn't ship, once the player is in the lobby.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/base/Type.h"

namespace game {

class BundleDownloads : public IStartService {
public:
    void make() override;
    static void describe(Describe<BundleDownloads>&);
};

}
