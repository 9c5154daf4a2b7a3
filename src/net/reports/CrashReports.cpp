/*
 * Two start services share one reporter through the ComponentProvider: CrashReports makes and
 * registers it, LastRunReport looks it up, so CrashReports has to run first.
 */
#include "net/reports/CrashReports.h"

#include "core/log/DebugModel.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/device/Device.h"
#include "net/reports/CrashReporter.h"

namespace game {

DESCRIBE(CrashReports) { d.implements<IStartService>().creates<IStartService>(); }
DESCRIBE(LastRunReport) { d.implements<IStartService>().creates<IStartService>(); }

void CrashReports::make() {
    // Nothing is registered then, so LastRunReport finds no reporter and does nothing.
    if (DebugModel::disableCrashReporter) return;
    auto build = CustomBuildSettings::instance();
    // Has to be a shared_ptr, since init() calls weak_from_this().
    auto reporter = std::make_shared<CrashReporter>(
        build->reportServerUrl(),
        CrashReporterMessage::Source{build->reportAccessToken, DebugModel::crashReporterEnvironment,
                                     Device::appVersion()});
    ComponentProvider::registerComponent<CrashReporter>(reporter);
    reporter->init();
}

void LastRunReport::make() {
    if (auto reporter = D::i<CrashReporter>()) reporter->reportLastRun();
}

}
