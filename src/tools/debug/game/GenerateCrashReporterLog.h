#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

// Logs an exception that nobody threw.
class GenerateCrashReporterLog : public Scriptlet {
public:
    void generate();
    static void describe(Describe<GenerateCrashReporterLog>&);
};

}
