// Logs an exception that nobody threw.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class GenerateCrashReporterLog : public Scriptlet {
public:
    void generate();
    static void describe(Describe<GenerateCrashReporterLog>&);
};

}
