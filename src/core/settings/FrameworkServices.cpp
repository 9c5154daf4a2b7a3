/*
 * Brings up the services that other code looks up through ComponentProvider, in a single pass
 * through Start. The build settings are read first because they decide what is logged and whether
 * a log file is written. Logging is set up before the event manager, the game settings and the
 * device services are registered.
 */
#include "core/settings/FrameworkServices.h"

#include "core/eventbus/GameEventManager.h"
#include "core/log/DebugConsole.h"
#include "core/log/LogsWriter.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/GameSettings.h"
#include "core/steplets/AppStateListener.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/util/DeviceIDHelper.h"
#include "core/util/DeviceStatus.h"
#include "engine/device/Device.h"

namespace game {

void FrameworkServices::Start() {
    Engine::ending.add(&ComponentProvider::Clear);
    ComponentProvider::Instance()->node()->root()->keepAcrossScenes();

    auto build = CustomBuildSettings::Instance();
    // Comes before DebugConsole::Init, which is handed its three switches from DebugModel.
    DebugModel::Init(build->DebugModelSettings);
    DebugConsole::Init(DebugModel::EnableVexelLogs, DebugModel::EnableVexelLogWarnings,
                       DebugModel::EnableVexelLogErrors);
    DateTimeProvider::Load();
    if (build->WritesLogFile())
        ComponentProvider::RegisterComponent<LogsWriter>(std::make_shared<LogsWriter>(Device::dataFolder()));

    auto events = ComponentProvider::RegisterInSingleScope<GameEventManager>();
    // Registers the same object again under its interface, so both lookups lead to one event
    // manager and share its observers.
    ComponentProvider::RegisterComponent<IGameEventObserverble>(events);
    ComponentProvider::RegisterInSingleScope<AppStateListener>();
    // Stored values are read right at registration, so the steps after this one find them loaded.
    ComponentProvider::RegisterInSingleScope<GameSettings>()->init();
    ComponentProvider::RegisterInSingleScope<DeviceStatus>()->Init(
        DeviceStatus::DeviceStatusBlockMode::Landscape, 0, build->DebugModelSettings != DebugModel::release);
    DeviceIDHelper::Get(); // the first start makes it
}

}
