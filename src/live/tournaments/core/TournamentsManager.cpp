#include "live/tournaments/core/TournamentsManager.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/ports/IAuthorizationServerApi.h"
#include "core/ports/INotificationManager.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/prefs/ServerSidePrefs.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(TournamentsManager) { d.base<Scriptlet>(); }

Ref<BaseTournamentController> TournamentsManager::getCurrentTournamentByEventID(
    const std::string& eventId) const {
    auto found = std::ranges::find(controllers_, eventId, [](auto& one) { return one->eventId; });
    return found == controllers_.end() ? Ref<BaseTournamentController>() : *found;
}

Steplet TournamentsManager::start() {
    for (auto& child : node()->children())
        if (auto controller = child->get<BaseTournamentController>()) controllers_.push_back(controller);
    ComponentProvider::registerComponent<ITournamentsManager>(this);
    if (!serverApi<TournamentsServerApi>()) co_return; // nobody to play against
    auto isReady = [] {
        auto manager = D::i<AbstractGEManager>();
        auto levels = manager ? manager->getLevelManager() : nullptr;
        return levels && levels->isLoaded() && D::i<ServerSidePrefs>();
    };
    while (!isReady()) co_yield nullptr;
    for (auto& controller : controllers_) controller->init();
    listen(SceneLoaderManager::instance()->sceneLoaded, {this, &TournamentsManager::tryUpdateState});
    if (auto session = serverApi<IAuthorizationServerApi>())
        listen(session->loginSuccessCompletedEvent(), {this, &TournamentsManager::onLogIn});
    if (auto notifications = D::i<INotificationManager>())
        notifications->addTopicWithoutSubscribe(topicFor(Device::facts().utcOffset));
    isInited_ = true;
    while (!D::i<ServerSidePrefs>()->isInited()) co_yield nullptr; // what the player's other devices did
    tryUpdateState();
}

// Each controller has let go of its tournament by the time of the answer.
void TournamentsManager::onLogIn(const JSONNode& answer) {
    if (answer.count()) tryUpdateState(); // else the session was open before
}

void TournamentsManager::tryUpdateState() {
    if (!isInited_ || isAsking_ || !D::i<ServerSidePrefs>()->isInited()) return;
    isAsking_ = true;
    serverApi<TournamentsServerApi>()->getCurrentTournaments(
        {.success = {this, &TournamentsManager::onCurrentTournaments},
         .fail = {this, [this](const ServerApiError& error) {
                      isAsking_ = false;
                      Log::info("Tournament: " + error.toString());
                  }}});
}

void TournamentsManager::onCurrentTournaments(const JSONNode& answer) {
    if (!isActive()) return; // another player's manager is there by now
    isAsking_ = false;
    std::map<std::string, std::string> named;
    for (auto& one : answer.childs()) {
        std::string eventId = one["event_id"].value();
        if (getCurrentTournamentByEventID(eventId))
            named[eventId] = one["id"].value();
        else
            Log::info("Tournament: Couldn't find tournament controller with event_id " + eventId);
    }
    for (auto& controller : controllers_)
        if (!controller->isTournamentActive()) controller->runOneOf(named[controller->eventId]);
}

std::vector<Ref<BaseTournamentController>> TournamentsManager::getActiveTournaments() const {
    auto active = controllers_;
    std::erase_if(active, [](auto& one) { return !one->isTournamentActive(); });
    return active;
}

std::string TournamentsManager::getPreLoseInfoPopup(Ref<BaseTournamentController>& whose) const {
    std::string name;
    for (auto& one : getActiveTournaments()) {
        auto controller = one.as<RuxaBaseTournamentController>();
        if (!controller || !controller->isTournamentInProgress() ||
            !controller->inGameController()->isTargetLevel() || controller->getPreLoseInfoPopup().empty())
            continue;
        name = controller->getPreLoseInfoPopup();
        whose = one;
    }
    return name;
}

std::string TournamentsManager::topicFor(std::chrono::seconds utcOffset) {
    auto hours = std::chrono::duration_cast<std::chrono::hours>(utcOffset).count();
    return Text::format(newTournamentTopic, std::clamp<int>(int(hours), -12, 12));
}

}
