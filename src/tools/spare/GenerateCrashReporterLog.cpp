/*
 * Describes an action called "Generate" that builds an Error and logs it as a value, so nothing
 * unwinds.
 */
#include "tools/spare/GenerateCrashReporterLog.h"

#include "core/log/DebugConsole.h"
#include "engine/base/Error.h"

namespace game {

DESCRIBE(GenerateCrashReporterLog) {
    d.base<Scriptlet>();
    d.call("Generate", &GenerateCrashReporterLog::generate);
}

void GenerateCrashReporterLog::generate() { DebugConsole::log(Error("Some artificial exception")); }

}
