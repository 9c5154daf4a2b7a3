/*
 * Starts the framework's services in a fixed order and registers them with ComponentProvider,
 * where other code finds them. The build settings choose the debug profile, and the profile's
 * flags then set up the console. Both must come before DeviceStatus, whose init writes to that
 * console.
 */
#include "core/services/FrameworkServices.h"

#include "core/eventbus/GameEventManager.h"
#include "core/log/DebugConsole.h"
#include "core/log/LogsWriter.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/DeviceIDHelper.h"
#include "core/settings/DeviceStatus.h"
#include "core/settings/GameSettings.h"
#include "core/steplets/AppStateListener.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/PersistentNotScriptletTimer.h"
#include "engine/device/Device.h"

namespace game {

void FrameworkServices::start() {
    // A registered GameEventManager is the mark of a start already made.
    if (ComponentProvider::getCachedComponent<GameEventManager>()) return;
    Engine::ending.add(&ComponentProvider::clear);
    PersistentNotScriptletTimer::reset();
    ComponentProvider::instance()->node()->root()->keepAcrossScenes();

    auto build = CustomBuildSettings::instance();
    DebugModel::init(build->debugModelSettings);
    DebugConsole::init(DebugModel::enableVexelLogs, DebugModel::enableVexelLogWarnings,
                       DebugModel::enableVexelLogErrors);
    DateTimeProvider::load();
    if (build->writesLogFile())
        ComponentProvider::registerComponent<LogsWriter>(std::make_shared<LogsWriter>(Device::dataFolder()));

    auto events = ComponentProvider::registerInSingleScope<GameEventManager>();
    // The same object also answers for the interface, so those who ask for either type meet in one
    // manager.
    ComponentProvider::registerComponent<IGameEventObservable>(events);
    ComponentProvider::registerInSingleScope<AppStateListener>();
    ComponentProvider::registerInSingleScope<GameSettings>()->init();
    // Landscape with a minimum of 0 forbids rotation on a screen of any size, and unlockRotation
    // can't lift that.
    ComponentProvider::registerInSingleScope<DeviceStatus>()->init(
        DeviceStatus::DeviceStatusBlockMode::Landscape, 0);
    DeviceIDHelper::get(); // the first start makes it
}

}
