#include "live/events/framework/SinglePlayerEventManagerChainsController.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/StoredMoment.h"
#include "data/entities/Player.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "live/events/framework/SinglePlayerEventManager.h"

namespace game {

DESCRIBE(SinglePlayerEventManagerChainsController) {
    d.implements<SinglePlayerManagerExtension>().creates<SinglePlayerManagerExtension>();
}

// A chain that was changed since begins anew.
void SinglePlayerEventManagerChainsController::init(SinglePlayerEventManager& manager,
                                                    const SinglePlayerEventsCalendar& calendar) {
    SinglePlayerManagerExtension::init(manager, calendar);
    chainCooldownTimer_ = NotScriptletTimer::create();
    chainCooldownTimer_->timeOutEvent().add(
        {this, &SinglePlayerEventManagerChainsController::onChainCooldownTimeout});
    auto blueprint = Assets::load<SceneNode>(templatePath);
    if (!blueprint || calendar.chainInfos().empty()) return;
    for (auto& info : calendar.chainInfos()) {
        if (manager.getEventByName(info.name)) continue;
        auto event = instantiate(blueprint, manager.node())->get<BaseSinglePlayerEvent>();
        event->node()->name = info.name;
        event->onDeactivate.add(
            {this, &SinglePlayerEventManagerChainsController::startChainTimeoutOnEventDeactivate});
        manager.addEvent(event);
    }
    readChainSettings();
}

void SinglePlayerEventManagerChainsController::readChainSettings() {
    guarded(
        [&] { chainSettings_ = JSONNode::parse(D::i<IPersistentPrefs>()->getString(settingsKey, "{}")); });
    auto& infos = calendar_->chainInfos();
    auto place = std::ranges::find(infos, chainSettings_["name"].value(), &ChainInfo::name);
    if (place == infos.end())
        setupChainSettings(0);
    else
        chainSettings_["index"] = std::to_string(place - infos.begin());
}

int SinglePlayerEventManagerChainsController::setupChainSettings(int index) {
    auto& info = calendar_->chainInfos().at(size_t(index));
    chainSettings_ = JSONClass();
    chainSettings_["index"] = std::to_string(index);
    chainSettings_["name"] = info.name;
    chainSettings_["duration"] = std::to_string(info.duration);
    chainSettings_["level"] = std::to_string(info.level);
    return info.cooldown;
}

void SinglePlayerEventManagerChainsController::saveChainSettings() const {
    auto prefs = D::i<IPersistentPrefs>();
    if (std::string text = chainSettings_.toString(); prefs->getString(settingsKey, "{}") != text)
        prefs->setString(settingsKey, text);
}

bool SinglePlayerEventManagerChainsController::isPausing() {
    auto end = parseDateTime(chainSettings_["cooldown"].value());
    if (!end) return false;
    auto now = DateTimeProvider::now();
    auto& infos = calendar_->chainInfos(); // another calendar may have come since
    std::chrono::seconds pause(infos[size_t(chainSettings_["index"].asInt()) % infos.size()].cooldown);
    if (StoredMoment::correct(*end, now + pause)) {
        chainSettings_["cooldown"] = *end;
        saveChainSettings();
    }
    if (*end <= now) return false;
    if (!chainCooldownTimer_->isActive())
        chainCooldownTimer_->beginCount(double(std::chrono::ceil<std::chrono::seconds>(*end - now).count()));
    return true;
}

void SinglePlayerEventManagerChainsController::tryActivateEvents() {
    if (calendar_->chainInfos().empty() || !chainSettings_.isObject() || isPausing()) return;
    tryAddEventInChain();
    saveChainSettings();
}

// One whose map isn't there doesn't hold up the others.
void SinglePlayerEventManagerChainsController::tryAddEventInChain() {
    int count = int(calendar_->chainInfos().size()), first = chainSettings_["index"].asInt();
    int userLevel = Player::level();
    for (int i = 0; i < count; ++i) {
        auto event = manager_->getEventByName(calendar_->chainInfos()[size_t((first + i) % count)].name);
        if (event && event->isActive()) return;
    }
    for (int i = 0; i < count; ++i) {
        int index = (first + i) % count;
        auto& info = calendar_->chainInfos()[size_t(index)];
        auto event = manager_->getEventByName(info.name);
        if (!event || userLevel < info.level) continue;
        manager_->tryActivateEvent(event, DateTimeProvider::now() + std::chrono::seconds(info.duration));
        if (!event->isActive()) continue;
        setupChainSettings(index);
        return;
    }
}

void SinglePlayerEventManagerChainsController::startChainTimeoutOnEventDeactivate(
    Ref<BaseSinglePlayerEvent> event) {
    if (calendar_->chainInfos().empty() || chainSettings_["name"].value() != event->name()) return;
    int next = (chainSettings_["index"].asInt() + 1) % int(calendar_->chainInfos().size());
    int pause = setupChainSettings(next);
    chainSettings_["cooldown"] = DateTimeProvider::now() + std::chrono::seconds(pause);
    saveChainSettings();
}

void SinglePlayerEventManagerChainsController::onChainCooldownTimeout(ITimer*) {
    if (!BaseSinglePlayerEvent::isOnIsland()) return;
    tryActivateEvents();
    if (auto event = manager_->getEventByName(chainSettings_["name"].value())) event->onSceneChanged();
}

}
