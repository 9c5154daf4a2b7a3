/*
 * Waits until field and map are ready, then starts fog, camera and idles, and chooses what the
 * camera shows first. The choice is a chain of fallbacks: the wide view while the heroine isn't
 * enabled, a finished building site, the place of the hour, the main character. The last two also
 * serve when the program loses or regains focus. Apart from that, the result of the last level and
 * the hours away are handed to the dialogue scripts as Lua variables.
 */
#include "lobby/start/IsoLobbyStartScenario.h"

#include "core/log/DebugConsole.h"
#include "core/ports/ILobbyCycleController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "dialogue/DialogueLua.h"
#include "level/Events.h"
#include "level/session/LobbyToInGamePasser.h"
#include "lobby/camera/CameraController.h"
#include "lobby/camera/LobbyMapController.h"
#include "lobby/fog/FogOfWarManager.h"
#include "lobby/life/IdleScenarioItem.h"
#include "lobby/life/IsoIdleManager.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

DESCRIBE(IsoLobbyStartScenario) {
    d.base<BaseLobbyStartScenario>();
    d.field("heroine", &IsoLobbyStartScenario::heroine);
}

void IsoLobbyStartScenario::onEnable() {
    // This only warns; the base class starts either way.
    if (!D::i<AbstractGEManager>())
        DebugConsole::log("IsoLobbyStartScenario",
                          "the island has to be opened by way of the scene \"Preloader\"", LogType::Warning);
    BaseLobbyStartScenario::onEnable();
}

bool IsoLobbyStartScenario::isIslandReady() {
    auto field = S::di<IsoFieldController>();
    auto map = S::di<LobbyMapController>();
    // Both are looked up anew at each call, because wakeIsland asks repeatedly while they may
    // still be appearing.
    return field && field->isInitialized() && map && map->isInitialized() && map->isVisibleLoaded();
}

std::vector<std::string> IsoLobbyStartScenario::missingParts() const {
    auto missing = BaseLobbyStartScenario::missingParts();
    if (!isIslandReady()) missing.push_back("the island");
    return missing;
}

// The checks below rely on this wait: lookOutForHeroine and showWhatIsReady use the field without
// testing it for null. The camera is set up before a view is chosen, since showMainCharacter does
// nothing until it is inited.
Steplet IsoLobbyStartScenario::wakeIsland() {
    while (!isIslandReady()) co_yield nullptr;
    if (auto fogs = S::di<FogOfWarManager>()) guarded([&] { fogs->init(); });
    if (auto camera = S::di<CameraController>()) camera->init();
    // The chain ends at the first step that returns true, so a later one can't pull the view away
    // again.
    if (!lookOutForHeroine() && !showWhatIsReady() && !showWhatStrikes()) showMainCharacter();
    if (auto idles = S::di<IsoIdleManager>()) idles->init();
}

bool IsoLobbyStartScenario::lookOutForHeroine() const {
    auto camera = S::di<CameraController>();
    auto person = S::di<IsoFieldController>()->getIsoFieldObjectByName(heroine).as<IsoAlive>();
    // Only a heroine who exists but isn't enabled yet calls for the wide view. If the camera
    // refuses the zoom, the result is false and the next step gets its turn.
    if (!camera || !person || person->isCharacterEnabled()) return false;
    return camera->trySetPercentZoom(100);
}

// What was finished while the player was away waits in the middle of the picture.
bool IsoLobbyStartScenario::showWhatIsReady() const {
    auto camera = S::di<CameraController>();
    for (auto& [name, object] : S::di<IsoFieldController>()->objects()) {
        auto thing = object.as<AbstractIsoStaticObject>();
        auto* site = thing && thing->isBuilding() ? thing->buildingObject() : nullptr;
        // A site that is still building but can't be rushed any more is what counts as finished.
        // The first one in the order of the container wins.
        if (!camera || !site || !site->isBuilding() || site->canBeRushed()) continue;
        camera->focusOnObject(thing->focusTransform());
        return true;
    }
    return false;
}

// The bell that rings now, wherever the player looked last.
bool IsoLobbyStartScenario::showWhatStrikes() {
    auto camera = S::di<CameraController>();
    auto idles = S::di<IsoIdleManager>();
    auto place = idles ? idles->placeOfTheHour() : nullptr;
    if (camera && place) camera->bringIntoView(place->focusTransform());
    // True means that there were a camera and a place, not that the view had to move.
    return camera && place;
}

void IsoLobbyStartScenario::showMainCharacter() {
    auto camera = S::di<CameraController>();
    auto idles = S::di<IsoIdleManager>();
    auto person = idles ? idles->mainCharacterPerson() : nullptr;
    // onFocus can come before wakeIsland has set up the camera, hence the test of isInited.
    if (camera && camera->isInited() && person) camera->bringIntoView(person->focusTransform());
}

// Not while the player looks at something else, such as a thing whose look is chosen.
void IsoLobbyStartScenario::onFocus(bool isFocused) {
    auto lobby = S::di<ILobbyCycleController>();
    if (!lobby || lobby->isSomethingHappening()) return;
    // The main character is brought into view when focus is lost, so the picture is already right
    // on return; regaining focus moves it only if an hour strikes somewhere.
    isFocused ? void(showWhatStrikes()) : showMainCharacter();
}

void IsoLobbyStartScenario::fillLuaVariables() {
    static const std::map<std::string, std::string> results{
        {LevelWon::eventName, "win"}, {LevelLost::eventName, "lose"}, {LevelLeft::eventName, "exit"}};
    auto passer = LobbyToInGamePasser::instance();
    if (auto result = passer ? passer->lastInGameResultEventArgs() : nullptr) {
        auto known = results.find(result->getArg("eventId").as<std::string>());
        // An event that isn't in the table leaves the variable as it was.
        if (known != results.end()) DialogueLua::setVariable(lastInGameResult, known->second, true);
    } else {
        // Without a result both variables are reset, so that scripts don't read those of an
        // earlier level. With a result, turnsRemain isn't touched here.
        DialogueLua::setVariable(lastInGameResult, std::string(), true);
        DialogueLua::setVariable(turnsRemain, -1, true);
    }
    if (auto hours = IdleScenarionItemRetention::hoursAway())
        DialogueLua::setVariable(hoursSinceLastSession, *hours, true);
}

}
