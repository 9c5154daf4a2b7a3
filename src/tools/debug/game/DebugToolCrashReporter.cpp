/*
 * Sets off two kinds of trouble on demand, each logged as a command before it happens.
 */
#include "tools/debug/game/DebugToolCrashReporter.h"

#include "core/registry/ComponentProvider.h"
#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "net/reports/CrashReporter.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(DebugToolCrashReporter) {
    d.base<BaseDebugComponent>();
    d.call("OnGenerateReportClick", &DebugToolCrashReporter::onGenerateReportClick);
    d.call("OnGenerateANRClick", &DebugToolCrashReporter::onGenerateANRClick);
}

void DebugToolCrashReporter::onGenerateReportClick() {
    ToolHand::tell(*this, "OnGenerateReportClick");
    // The error is handed to the log and not thrown, so the click handler returns normally.
    Log::exception(Error("Test report for CrashReporter"));
}

void DebugToolCrashReporter::onGenerateANRClick() {
    ToolHand::tell(*this, "OnGenerateANRClick");
    // Without a CrashReporter nothing is blocked, and the click leaves only its line in the log.
    if (D::i<CrashReporter>()) Device::block(standstill);
}

}
