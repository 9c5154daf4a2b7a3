/*
 * Starts the automatic social log-in and then the one on the game server. The first is tried at
 * start, at each loaded scene and once the player's consent is settled; each try checks all its
 * conditions anew, so a refused one costs nothing. The second runs as a steplet that waits for the
 * consent without limit, then for the lock of ModulesController for a limited time.
 */
#include "app/login/SessionEstablisher.h"

#include "app/login/ModulesController.h"
#include "app/scenes/SceneLoaderManager.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IPlayerConsent.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/GameSettings.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(SessionEstablisher) { d.base<Scriptlet>().implements<IStartService>(); }

void SessionEstablisher::make() {
    ComponentProvider::registerComponent<SessionEstablisher>(this);
    if (auto scenes = SceneLoaderManager::instance())
        scenes->sceneLoaded.add({this, [this] { tryStartLogin(); }});
    tryStartLogin();
    // After the attempt above, so that a social log-in begun there already holds the lock that
    // this steplet waits for.
    startSteplet(logInOnServer());
}

// With the social log-in comes one on the game server.
Steplet SessionEstablisher::logInOnServer() {
    auto modules = D::i<ModulesController>();
    auto session = serverApi<IAuthorizationServerApi>();
    if (!session) co_return;
    if (auto consent = D::i<IPlayerConsent>(); consent && consent->isDue()) {
        while (consent->isDue()) co_yield nullptr;
        // The attempt in make was refused while the consent was due, and no further scene need
        // load to bring another.
        tryStartLogin();
    }
    // The time counts from here, so that what the player spends on the consent isn't taken from
    // it.
    for (double end = Time::real() + patience; modules && modules->isLocked() && Time::real() < end;)
        co_yield nullptr;
    // The social log-in may have moved the session on meanwhile; only a closed one is logged in
    // here.
    if (session->currentSessionState() == SessionState::Closed) session->login(false);
}

bool SessionEstablisher::tryStartLogin() {
    auto scene = SceneLoaderManager::activeSceneType();
    auto network = D::i<ISocialNetworkService>();
    auto settings = D::i<GameSettings>();
    auto modules = D::i<ModulesController>();
    if ((scene != SceneType::Lobby && scene != SceneType::Preloader) || !network || network->isLogIn() ||
        !settings || !settings->fbFakeLogin() || !modules || modules->isLocked())
        return false;
    if (auto consent = D::i<IPlayerConsent>(); consent && consent->isDue()) return false;
    if (network->accessToken().empty()) return false; // its window opens only for who asks for it
    DebugConsole::log("Automatic login start");
    return modules->login(true);
}

}
