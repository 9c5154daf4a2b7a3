/*
 * Finds a level by its typed name, loads its in-game model and opens the popup that comes before
 * it. The steps follow one another through callbacks: startLvlAction, then onBoard, then onClosed,
 * which picks the simplified end scenarios unless the level was cancelled. A level or model that
 * isn't found ends the chain with a message.
 */
#include "tools/debug/player/LevelStarter.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/LobbyToInGamePasser.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "presentation/popups/IInGamePopupNameProvider.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "tools/debug/ToolHand.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(LevelStarter) {
    d.base<DebugSceneDependedTool>();
    d.field("lvlInfoInputField", &LevelStarter::lvlInfoInputField);
    d.call("StartLvlByName", &LevelStarter::startLvlByName);
}

static void apologize(const std::string& reason) {
    D::i<IPopupManager>()->openPopup("MessagePopup", {.opened = [reason](const Ref<Popup>& popup) {
                                         popup->objectiveInit({Value(reason), Value(std::string("Sorry."))});
                                     }});
}

void LevelStarter::startLvlByName() {
    const std::string& name = lvlInfoInputField->text();
    ToolHand::tell("targets " + ToolHand::quoted(name));
    startLvlAction(D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>(name));
}

void LevelStarter::startLvlAction(const std::shared_ptr<LvlModel>& level) {
    if (!level) return apologize("Selected level not found.");
    // A finite balance below 1 gets one life, so 0 becomes 1. An infinite one is left alone.
    if (auto life = PlayerWallet::of("life"); life && !life->isInfinited() && life->balance() < 1)
        PlayerWallet::add("life", 1);
    RuxaLevelManager::instance()->loadInGame(
        level, {this, [this, level](const std::shared_ptr<InGameSelectorModel>&) { onBoard(level); }});
}

void LevelStarter::onBoard(const std::shared_ptr<LvlModel>& level) {
    if (!level->inGame()) return apologize("InGameModel for level not found.");
    std::string name = D::i<IInGamePopupNameProvider>()->getName(PopupProviderType::LevelTargets, level);
    // The name provider decides which popup opens, so the cast may fail, and then there is no
    // setup.
    auto setUp = [level](const Ref<Popup>& popup) {
        if (auto targets = popup.as<LevelTargetsPopup>()) targets->setup(level);
    };
    D::i<IPopupManager>()->openPopup(name, {.opened = setUp, .closed = {this, &LevelStarter::onClosed}});
}

void LevelStarter::onClosed(const Ref<Popup>& popup) {
    // A cancelled start must leave the scenario types as they were. A popup of another type can't
    // report a cancel here and counts as a start.
    if (auto targets = popup.as<LevelTargetsPopup>(); targets && targets->isCancelLevel()) return;
    auto passer = LobbyToInGamePasser::instance();
    passer->winScenarioType = passer->loseScenarioType = InGameScenarioType::Simplified;
}

}
