// Bring the reports into the start of the game: the first listens as early as can be, the second tells once the player plays
// how the last run has ended.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/base/Type.h"

namespace game {

class CrashReports : public IStartService {
public:
    void make() override;
    static void describe(Describe<CrashReports>&);
};

class LastRunReport : public IStartService {
public:
    void make() override;
    static void describe(Describe<LastRunReport>&);
};

}
