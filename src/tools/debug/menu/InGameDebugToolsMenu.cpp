/*
 * Steers a running level by buttons, which become short texts such as "moves 5" that ToolHand
 * carries out. Jumps to the next, previous, same or a chest level share startLevel(), which deals
 * with damage before it gives the act; startLvlByName() leaves the work to the level chooser. The
 * menu closes itself when a scene is loaded that isn't a level's, and its canvas is switched on
 * and off along with it.
 */
#include "tools/debug/menu/InGameDebugToolsMenu.h"

#include "app/scenes/FpsController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/scene/Scenes.h"
#include "goods/claims/PlayerWallet.h"
#include "level/adaptive/karma/AdaptivityVersionController.h"
#include "tools/debug/DebugToolsProvider.h"
#include "tools/debug/ToolHand.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(InGameDebugToolsMenu) {
    using M = InGameDebugToolsMenu;
    d.base<DebugToolsList>();
    d.field("canvasBlueprint", &M::canvasBlueprint);
    d.field("LevelChooser", &M::levelChooser);
    d.field("damageChecker", &M::damageChecker);
    d.field("adaptivityVersionlIndicator", &M::adaptivityVersionlIndicator);
    d.field("languagePopup", &M::languagePopup).tag("names", "popups");
    d.field("levelField", &M::levelField);
    d.field("rateField", &M::rateField);
    d.field("mainPanel", &M::mainPanel);
    d.field("additionalPanel", &M::additionalPanel);
    d.field("indicatorsPanel", &M::indicatorsPanel);
    d.call("SwitchPanel", &M::switchPanel);
    d.call("MovePanel", &M::movePanel);
    d.call("OnButtonCloseClick", &M::onButtonCloseClick);
    d.call("OnButtonNextLvlClick", &M::onButtonNextLvlClick);
    d.call("OnButtonPrevLvlClick", &M::onButtonPrevLvlClick);
    d.call("OnButtonRestartClick", &M::onButtonRestartClick);
    d.call("OnButtonWinClick", &M::onButtonWinClick);
    d.call("OnButtonAddStepsClick", &M::onButtonAddStepsClick);
    d.call("OnButtonRemoveStepsClick", &M::onButtonRemoveStepsClick);
    d.call("StartLvlByName", &M::startLvlByName);
    d.call("SetFPS", &M::setFPS);
    d.call("ChangeLanguageButton", &M::changeLanguageButton);
}
DESCRIBE(FMInGameDebugToolsMenu) {
    d.base<InGameDebugToolsMenu>();
    d.field("piggyField", &FMInGameDebugToolsMenu::piggyField);
    d.field("chestField", &FMInGameDebugToolsMenu::chestField);
    d.call("AddToPiggyBank", &FMInGameDebugToolsMenu::addToPiggyBank);
    d.call("StartChestLvl", &FMInGameDebugToolsMenu::startChestLvl);
}

void InGameDebugToolsMenu::onEnable() {
    DebugToolsList::onEnable();
    if (canvasBlueprint) canvasBlueprint->setActive(true);
    // Written just here, so the text doesn't follow a version that changes while the menu stays
    // enabled.
    if (adaptivityVersionlIndicator) adaptivityVersionlIndicator->text = adaptivityVersionText();
    listen(Scenes::loaded, {this, &InGameDebugToolsMenu::onSceneLoaded});
}

void InGameDebugToolsMenu::onSceneLoaded(const std::string& name) {
    auto scene = ScenesContainer::instance()->getSceneDescription(name);
    // A scene without a description counts as no level, so the menu closes there too.
    if (!scene || scene->type != SceneType::InGame) close();
}

void InGameDebugToolsMenu::hideMenu() {
    if (canvasBlueprint) canvasBlueprint->setActive(false);
    DebugToolsList::hideMenu();
}

// Each panel is flipped by itself. The two take turns only if one of them is on at the start; if
// both are on, both go off.
void InGameDebugToolsMenu::switchPanel() {
    for (auto& panel : {mainPanel, additionalPanel})
        if (panel) panel->node()->setActive(!panel->node()->isActive());
}

// The left anchor tells the side: from 0 the panels go to 0.85, from anywhere else back to 0.
// Needs mainPanel, even though place() can do without it.
void InGameDebugToolsMenu::movePanel() { place(mainPanel->anchorMin().x != 0 ? 0 : 0.85f); }

// Anchors are shares of the parent: left = 0.85 gives a strip from 0.85 to 1, left = 0 one from 0
// to 0.15. The indicators take 0.2 of the height, the other two 0.9.
void InGameDebugToolsMenu::place(float left) {
    for (auto& panel : {mainPanel, additionalPanel, indicatorsPanel}) {
        if (!panel) continue;
        panel->setAnchorMin({left, 0});
        panel->setAnchorMax({left + 0.15f, panel == indicatorsPanel ? 0.2f : 0.9f});
        // With no offsets the edges lie right on the anchors, whatever size the panel had before.
        panel->setOffsetMin({});
        panel->setOffsetMax({});
    }
}

void InGameDebugToolsMenu::onButtonCloseClick() {
    close();
    if (canvasBlueprint) canvasBlueprint->setActive(false);
}

// The words "next", "previous" and "again" come the same way as a level's own name, so it is the
// act that tells them apart. An empty name does nothing, not even the cure.
void InGameDebugToolsMenu::startLevel(const std::string& name) {
    if (name.empty()) return;
    if (damageChecker && damageChecker->isDamage()) damageChecker->cure(); // the act gives the life back
    ToolHand::doActs("level " + ToolHand::quoted(name));
}

void InGameDebugToolsMenu::onButtonNextLvlClick() { startLevel("next"); }
void InGameDebugToolsMenu::onButtonPrevLvlClick() { startLevel("previous"); }
void InGameDebugToolsMenu::onButtonRestartClick() { startLevel("again"); }
void InGameDebugToolsMenu::onButtonWinClick() { ToolHand::doActs("end won"); }
void InGameDebugToolsMenu::onButtonAddStepsClick() { ToolHand::doActs("moves 5"); }
void InGameDebugToolsMenu::onButtonRemoveStepsClick() { ToolHand::doActs("moves -5"); }

void InGameDebugToolsMenu::startLvlByName() {
    if (levelChooser) levelChooser->startLvlByName(levelField->text());
}

void InGameDebugToolsMenu::setFPS() {
    // Text that is no number gives "rate 30".
    ToolHand::doActs(Text::format("rate {0}", Text::parse<int>(rateField->text()).value_or(30)));
}

void InGameDebugToolsMenu::changeLanguageButton() {
    // Keeps what follows the last slash: "SettingsPopup/changeLanguage" gives "open
    // changeLanguage". Without a slash, rfind() returns npos, and npos + 1 wraps to 0, so the
    // whole name stays.
    ToolHand::doActs("open " + languagePopup.substr(languagePopup.rfind('/') + 1));
}

// With the version controller both versions are shown. Without it the board's own version is, or 0
// when there is no level or no board yet.
std::string InGameDebugToolsMenu::adaptivityVersionText() {
    if (auto versions = D::i<AdaptivityVersionController>())
        return Text::format("AV(lvl): {0} AV(fg): {1}", versions->adaptivityVersionModel().version,
                            versions->originalVersionModel().version);
    auto level = S::di<FMInGameCycleController>();
    auto board = level && level->currentLvl() ? level->currentLvl()->inGame() : nullptr;
    return Text::format("AV(lvl): {0}", board ? board->adaptivityVersion : 0);
}

void FMInGameDebugToolsMenu::addToPiggyBank() {
    ToolHand::doActs("pig " + ToolHand::quoted(piggyField->text()));
}

void FMInGameDebugToolsMenu::startChestLvl() {
    auto number = Text::parse<int>(chestField->text());
    if (!number) return;
    // The division drops the rest, so 15 numbers share an episode: 14 gives
    // "seasonChests_episode1_14" and 15 gives "seasonChests_episode2_15".
    startLevel(Text::format("seasonChests_episode{0}_{1}", *number / 15 + 1, *number));
    close();
}

}
