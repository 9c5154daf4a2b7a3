/*
 * Tools for the island's light, effects, people, camera and player name. Each button method hands
 * a private action to activateTool, and the action looks for its target only when it runs, so a
 * scene without that target is left unchanged. RuxaTestController differs: its toolAction first
 * has someInit find a person, and the add and remove actions rely on mainRuxa_ being set by then.
 */
#include "tools/debug/island/IslandTools.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/util/StringTools.h"
#include "dialogue/DialogueLua.h"
#include "engine/base/Text.h"
#include "engine/scene/Scenes.h"
#include "lobby/camera/CameraController.h"
#include "lobby/light/FXController.h"
#include "lobby/light/FXDisabler.h"

namespace game {

static constexpr const char* copySign = " #";

DESCRIBE(LobbyFxSwitcher) {
    d.base<BaseDebugTool>();
    d.call("SetDay", &LobbyFxSwitcher::setDay);
    d.call("SetNight", &LobbyFxSwitcher::setNight);
    d.call("SwitchFxDisabler", &LobbyFxSwitcher::switchFxDisabler);
    d.call("EnableSomeObject", &LobbyFxSwitcher::enableSomeObject);
    d.call("DisableSomeObject", &LobbyFxSwitcher::disableSomeObject);
}
DESCRIBE(RuxaTestController) {
    d.base<BaseDebugTool>();
    d.field("isoAliveName", &RuxaTestController::isoAliveName);
    d.call("AddRuxa", &RuxaTestController::addRuxa);
    d.call("DisableRuxa", &RuxaTestController::disableRuxa);
}
DESCRIBE(CameraControllerDebugController) {
    d.base<BaseDebugTool>();
    d.field("countInputField", &CameraControllerDebugController::countInputField);
    d.call("SetZoom", &CameraControllerDebugController::setZoom);
    d.call("SetScroll", &CameraControllerDebugController::setScroll);
}
DESCRIBE(SetPlayerNameTools) {
    d.base<BaseDebugTool>();
    d.field("userName", &SetPlayerNameTools::userName);
    d.call("UpdateName", &SetPlayerNameTools::updateName);
}

void LobbyFxSwitcher::setDay() { activateTool({this, &LobbyFxSwitcher::dayAction}); }
void LobbyFxSwitcher::setNight() { activateTool({this, &LobbyFxSwitcher::nightAction}); }
void LobbyFxSwitcher::switchFxDisabler() { activateTool({this, &LobbyFxSwitcher::switchAction}); }
void LobbyFxSwitcher::enableSomeObject() { activateTool({this, &LobbyFxSwitcher::enableAction}); }
void LobbyFxSwitcher::disableSomeObject() { activateTool({this, &LobbyFxSwitcher::disableAction}); }

// Without an FXController it leaves before completeAction, so the action counts as complete only
// when the light was really set. nightAction keeps the same rule.
void LobbyFxSwitcher::dayAction() {
    auto light = Scenes::find<FXController>();
    if (!light) return;
    light->setDay(0);
    completeAction();
}
void LobbyFxSwitcher::nightAction() {
    auto light = Scenes::find<FXController>();
    if (!light) return;
    light->setNight(0);
    completeAction();
}
void LobbyFxSwitcher::switchAction() {
    auto effects = Scenes::find<FXDisabler>();
    if (!effects) return;
    // Only when everything is disabled does a press enable. From a mixed state, left by the
    // single-object actions, the first press disables the rest and the second brings all back.
    if (effects->allDisabled())
        effects->enableAllObjects();
    else
        effects->disableAllObjects();
}
void LobbyFxSwitcher::enableAction() {
    auto effects = Scenes::find<FXDisabler>();
    if (!effects) return;
    effects->enableSingleObject();
    completeAction();
}
void LobbyFxSwitcher::disableAction() {
    auto effects = Scenes::find<FXDisabler>();
    if (!effects) return;
    effects->disableSingleObject();
    completeAction();
}

void RuxaTestController::addRuxa() { activateTool({this, &RuxaTestController::addAction}); }
void RuxaTestController::disableRuxa() { activateTool({this, &RuxaTestController::deactivateAction}); }

// The chosen action runs only if a person was found, because both actions use mainRuxa_ without
// checking it. completeAction follows in either case.
void RuxaTestController::toolAction() {
    if (someInit()) currentActivateAction();
    completeAction();
}

std::vector<Ref<IsoAlive>> RuxaTestController::findTargets(Inactive inactive) const {
    auto people = Scenes::findAll<IsoAlive>(inactive);
    // Keeps the person and the copies made by addAction. For "captain" that means "captain" and
    // "captain #2", but not "captain2": the separator keeps out others whose names merely begin
    // alike.
    std::erase_if(people, [&](auto& person) {
        return person->name != isoAliveName && !person->name.starts_with(isoAliveName + copySign);
    });
    return people;
}

// The person found first is kept for later presses, and a new search is made only when mainRuxa_
// is null. Active people are preferred; inactive ones are searched only if there are none.
bool RuxaTestController::someInit() {
    if (mainRuxa_) return true;
    auto targets = findTargets();
    DebugConsole::log(Text::format("RUXA: {0}", targets.size()));
    if (targets.empty()) targets = findTargets(Inactive::Include); // who was sent away can come back
    if (targets.empty()) {
        DebugConsole::log("No isoAlive", LogType::Error);
        return false;
    }
    mainRuxa_ = targets[0];
    return true;
}

// The island knows its people by their names, and keeps where they are: a copy has a name of its own and the same place.
void RuxaTestController::addAction() {
    // A person who was sent away is just shown again, and this press makes no copy.
    if (!mainRuxa_->node()->isActive()) return mainRuxa_->node()->setActive(true);
    static int copies = 0;
    // The original wears the copy's name while it is cloned, so that the clone starts out with it:
    // "captain" becomes "captain #1", is cloned, and gets "captain" back below. The counter is
    // static and never goes down, so a number isn't given twice even after its copy was destroyed.
    std::string name = std::exchange(mainRuxa_->name, isoAliveName + copySign + std::to_string(++copies));
    auto copy = instantiate(mainRuxa_->node(), mainRuxa_->node()->parent())->get<IsoAlive>();
    mainRuxa_->name = name;
    copy->init(mainRuxa_->model());
}

// Takes away one active person per press. Copies are destroyed, but the original is only made
// inactive, so addAction can bring it back. Which goes first depends on the order in which findAll
// returns them.
void RuxaTestController::deactivateAction() {
    auto targets = findTargets();
    if (!targets.empty() && targets[0] != mainRuxa_)
        destroy(targets[0]->node());
    else
        mainRuxa_->node()->setActive(false);
}

void CameraControllerDebugController::setZoom() {
    activateTool({this, &CameraControllerDebugController::zoomAction});
}
void CameraControllerDebugController::setScroll() {
    activateTool({this, &CameraControllerDebugController::scrollAction});
}

void CameraControllerDebugController::zoomAction() {
    auto camera = S::di<CameraController>();
    // No input field, or text that is no number, gives no factor, and the camera keeps its old
    // one. The factor replaces the multiplier and doesn't build up: entering 2 twice leaves 2, not
    // 4.
    auto factor = countInputField ? StringTools::floatTryParse(countInputField->text()) : std::nullopt;
    if (!camera || !factor) return;
    camera->cameraZoomMult = *factor;
    completeAction();
}
void CameraControllerDebugController::scrollAction() {
    auto camera = S::di<CameraController>();
    auto factor = countInputField ? Text::parse<float>(countInputField->text()) : std::nullopt;
    if (!camera || !factor) return;
    camera->cameraSpeedMult = *factor;
    completeAction();
}

void SetPlayerNameTools::updateName() { activateTool({this, &SetPlayerNameTools::updateNameAction}); }

// Copies the dialogue variable into the label at the moment of the press; a later change of the
// variable shows only after another press.
void SetPlayerNameTools::updateNameAction() {
    if (!userName) return;
    userName->text = DialogueLua::getVariable(variableName);
    completeAction();
}

}
