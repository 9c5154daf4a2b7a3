#include "lobby/scenarios/Visit.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/Player.h"
#include "data/profile/UserProfileSessionInfoController.h"
#include "level/session/LobbyToInGamePasser.h"

namespace game {

DESCRIBE(Visit) { d.implements<IStartService>().creates<IStartService>(); }

Service<Visit> Visit::instance() {
    auto visit = D::i<Visit>();
    return visit ? visit : std::make_shared<Visit>();
}

void Visit::make() {
    ComponentProvider::registerComponent<Visit>(shared_from_this());
    if (auto scenes = SceneLoaderManager::instance()) {
        scenes->sceneLoadStart.add({this, &Visit::onSceneLoadStart});
        scenes->sceneLoaded.add({this, &Visit::onSceneLoaded});
    }
    if (auto sessions = D::i<UserProfileSessionInfoController>())
        sessions->returned.add({this, &Visit::onReturned});
}

auto Visit::beginning() const -> Beginning {
    auto levels = LobbyToInGamePasser::instance();
    if (levels && levels->lastInGameResultEventArgs())
        return levels->wasLost() ? Beginning::Lost : Beginning::Won;
    return hasReturned_ ? Beginning::Return : Beginning::Start;
}

void Visit::onReturned() {
    hasReturned_ = true;
    returned.raise();
}

void Visit::reset() {
    windows_ = 0;
    allowed_ = {};
    isQuiet_ = false;
}

// A visit may lead through several lobbies.
void Visit::onSceneLoadStart() {
    if (SceneLoaderManager::activeSceneType() == SceneType::Lobby) return;
    reset();
    isNew_ = true;
}

void Visit::onSceneLoaded() {
    auto island = ScenesContainer::instance()->getSceneDescription(SceneType::Lobby);
    if (island && SceneLoaderManager::activeScene() == island && std::exchange(isNew_, false)) began.raise();
}

void Visit::begin() {
    reset();
    began.raise();
}

static int mostNow() {
    int level = Player::level(); // 0 where there is no player
    return Visit::mostWindows(level ? level : Visit::firstLevelWithTwo);
}

bool Visit::hasWindows() const { return allowed_.value_or(mostNow()) > 0; }

int Visit::windowsLeft() const {
    return isQuiet_ && !allowed_ ? 0 : std::max(0, allowed_.value_or(mostNow()) - windows_);
}

}
