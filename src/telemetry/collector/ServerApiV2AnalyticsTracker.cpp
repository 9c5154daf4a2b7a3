/*
 * Adds session, device and level-dependent details to events and puts them into a storage of its
 * own, from which an EventSender takes them to the event server. initialize() creates both, while
 * initSender() waits for the game parameters and the levels and then applies the settings from
 * there. Until that is done, events are stored without a look at the level, and the sender works
 * with its defaults. An empty storage_ means that the tracker is off, which track(),
 * trackPurchase() and forget() check.
 */
#include "telemetry/collector/ServerApiV2AnalyticsTracker.h"

#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/i18n/Localization.h"
#include "core/json/JSONNode.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/DeviceStatus.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/AbstractGEManager.h"
#include "data/profile/UserProfileController.h"
#include "data/profile/UserProfileSessionInfoController.h"
#include "engine/device/Device.h"
#include "engine/device/sdk/Sdk.h"
#include "engine/scene/SceneNode.h"
#include "telemetry/ReportsFolder.h"
#include "telemetry/analytics/FpsTracker.h"
#include "telemetry/collector/EventSender.h"
#include "telemetry/collector/FileEventStorage.h"

namespace game {

DESCRIBE(ServerApiV2AnalyticsTracker) {
    using T = ServerApiV2AnalyticsTracker;
    d.base<BaseAnalyticsTracker>();
    d.field("forbiddenEvents", &T::forbiddenEvents);
    d.field("forceSendAfter", &T::forceSendAfter);
    d.field("logEventsToFile", &T::logEventsToFile);
}

static bool contains(const std::vector<std::string>& names, const std::string& name) {
    return std::ranges::find(names, name) != names.end();
}

void ServerApiV2AnalyticsTracker::initialize() {
    const std::string& server = CustomBuildSettings::instance()->eventServerUrl();
    // With neither a server nor a reports folder storage_ stays empty, and later events are
    // dropped.
    if (server.empty() && ReportsFolder::path.empty()) return;
    BaseAnalyticsTracker::initialize();
    storage_ = std::make_shared<FileEventStorage>();
    storage_->load();
    // Without a server the address is just "/events", which isn't used then, as the sender writes
    // into the reports folder.
    sender_ =
        std::make_shared<EventSender>(server + "/events", storage_, EventSender::defaultTimeoutBetweenSends,
                                      EventSender::defaultEventsInPacket);
    sender_->onSomeEventsSent.add({this, [] {
                                       if (auto profile = UserProfileController::instance())
                                           profile->reloadServerInfo();
                                   }});
    sender_->start();
    startSteplet(initSender());
    fpsTracker_ = node()->add<FpsTracker>();
    if (auto id = Sdk::identity().advertisingId(); !id.empty()) {
        // A variable, because track() adds its parameters in place.
        Texts parameters{{"adid", id}};
        track("AdId", parameters, 0);
    }
}

Steplet ServerApiV2AnalyticsTracker::initSender() {
    co_yield waitForGameParameters();
    std::shared_ptr<ILevelManager> levels;
    // Asks for the manager again each round, as it may not exist yet or may have no loaded levels.
    for (; !levels || !levels->isLoaded(); co_yield nullptr)
        if (auto manager = D::i<AbstractGEManager>()) levels = manager->getLevelManager();
    // Set only once the levels are loaded, since track() takes a filled levelManager_ as the sign
    // that it can ask for the user's level.
    levelManager_ = levels;
    gameParameters->onChanged.add({this, &ServerApiV2AnalyticsTracker::updateSenderParameters});
    updateSenderParameters();
}

void ServerApiV2AnalyticsTracker::updateSenderParameters() {
    auto analytics = gameParameters->data()["analytics"];
    // A 0 keeps the value in use, such as the default of 60 seconds. The two levels below are
    // taken over even when they are 0.
    if (int timeout = analytics.getInt("timeout")) sender_->timeoutBetweenSends = timeout;
    if (int size = analytics.getInt("batchSize")) sender_->eventsInPacket = size;
    immediateSendLevel_ = analytics.getInt("immediateSendLevel");
    enabledFromLevel_ = analytics.getInt("enabledFromLevel");
    updateImmediateSend();
}

void ServerApiV2AnalyticsTracker::updateImmediateSend() {
    // With immediateSendLevel_ at 5, events of users up to level 5 go without waiting for the
    // timeout, and from level 6 on they wait.
    sender_->immediateSend = levelManager_->getUserLevel() <= immediateSendLevel_;
}

void ServerApiV2AnalyticsTracker::track(const std::string& eventName, Texts& paramObjects, int) {
    if (!storage_ || contains(forbiddenEvents, eventName)) return;
    // With enabledFromLevel_ at 3, level 3 is still dropped and level 4 is stored. Both filters
    // come before addMoreParameters(), so dropped events use up no number.
    if (levelManager_ && levelManager_->getUserLevel() <= enabledFromLevel_) return;
    addMoreParameters(paramObjects);
    if (eventName == "App Started") addDeviceParameters(paramObjects);
    if (eventName == "SceneInitializedEvent") paramObjects["lang"] = Localization::language();
    store(eventName, paramObjects, contains(forceSendAfter, eventName));
    // Checked after each stored event, as nothing here tells the tracker that the user's level has
    // changed.
    if (levelManager_) updateImmediateSend();
}

void ServerApiV2AnalyticsTracker::trackPurchase(const Texts& parameters, bool) {
    if (!storage_) return;
    // A copy, as the caller's parameters are const. Purchases pass neither the list of forbidden
    // events nor the level check, and ask to be sent at once.
    Texts more = parameters;
    addMoreParameters(more);
    store("purchase", more, true);
}

void ServerApiV2AnalyticsTracker::addMoreParameters(Texts& parameters) {
    if (auto sessions = D::i<UserProfileSessionInfoController>())
        parameters["sessionNumber"] = Text::toText(sessions->currentSessionID());
    // One count for events and purchases together, in the order in which they are stored.
    parameters["number"] = Text::toText(++number_);
    parameters["deviceModel"] = Device::model();
    parameters["platform"] = "android";
    // An average of 0, or no FPS tracker yet, leaves the parameter out.
    if (int fps = fpsTracker_ ? fpsTracker_->averageFps() : 0) parameters["avgFps"] = Text::toText(fps);
}

void ServerApiV2AnalyticsTracker::addDeviceParameters(Texts& parameters) {
    std::error_code error;
    // With the error code the call doesn't throw; if it fails, the three sizes are left out.
    auto space = std::filesystem::space(Device::dataFolder(), error);
    if (!error) {
        parameters["freeSpace"] = Text::toText(space.available);
        // Available space can be less than free space, so the parts needn't add up: capacity 100,
        // free 30 and available 25 give freeSpace 25 and usedSpace 70.
        parameters["usedSpace"] = Text::toText(space.capacity - space.free);
        parameters["totalSpace"] = Text::toText(space.capacity);
    }
    parameters["memory"] = Text::toText(Device::memoryMb());
    parameters["gpuMemory"] = Text::toText(Device::graphicsMemoryMb());
    parameters["cpuFreq"] = Text::toText(Device::cpuMhz());
    parameters["cpuCount"] = Text::toText(Device::cpuCount());
    parameters["osVersion"] = Device::system();
    if (auto screen = D::i<DeviceStatus>()) {
        parameters["screenWidth"] = Text::toText(screen->resolution().x);
        parameters["screenHeight"] = Text::toText(screen->resolution().y);
        parameters["screenSize"] = Text::toText(screen->screenSizeInInches());
    }
}

void ServerApiV2AnalyticsTracker::store(const std::string& name, const Texts& parameters, bool forceSend) {
    // The time is taken once, so the storage and the log file show the same one.
    TrackedEvent event{name, parameters, TimeUtils::getUnixTimeStamp()};
    storage_->storeEvent(event, forceSend);
    if (!logEventsToFile) return;
    JSONClass line, args;
    for (auto& [key, value] : parameters) args.add(key, value);
    line.add("n", name);
    line.add("t", Text::toText(event.timestamp));
    line.add("a", args);
    FileWriter::append(FileUtils::getSandBoxPathToFile(eventLogFilePath), line.toString() + "\n");
}

void ServerApiV2AnalyticsTracker::forget() {
    BaseAnalyticsTracker::forget();
    if (gameParameters) // they outlive this tracker, and may change at any time
        gameParameters->onChanged.remove({this, &ServerApiV2AnalyticsTracker::updateSenderParameters});
    // Closing it matters, as hard tasks may still share the storage after the pointers below are
    // gone.
    if (storage_) storage_->forget();
    // With its last owner gone the sender stops its timer; one that is still held briefly finds an
    // empty storage.
    sender_ = {};
    storage_ = {};
    FileWriter::deleteFile(FileUtils::getSandBoxPathToFile(eventLogFilePath));
}

void ServerApiV2AnalyticsTracker::onQuit() {
    // Writes the rest into the reports folder if there is one; otherwise the events stay in the
    // storage's file.
    if (sender_) sender_->finish();
}

}
