// After a failure the player is asked, once in a run and in a quiet moment, to write to the makers of the game.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/base/Steplet.h"
#include "engine/base/Type.h"

namespace game {

class ErrorReportOffer : public IStartService {
public:
    void make() override;
    static void describe(Describe<ErrorReportOffer>&);

private:
    static Steplet waitForFailure();
};

}
