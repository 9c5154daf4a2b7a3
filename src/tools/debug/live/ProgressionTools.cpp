/*
 * Groups small tools that move the player's progress. Night sky levels, links and experience are
 * sent to ToolHand as commands, while the purchase weight is written straight into the user
 * profile and the tutorial marks into the stored preferences. The experience tool also reads its
 * controller on each frame to keep two labels current. Typed numbers are parsed before use, and
 * what happens with unreadable text differs from tool to tool.
 */
#include "tools/debug/live/ProgressionTools.h"

#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "core/util/StringTools.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/profile/UserProfileController.h"
#include "engine/base/Text.h"
#include "live/experience/ExperienceController.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(DarkModeDebugTools) {
    d.base<BaseDebugTool>();
    d.field("passLvlQuantity", &DarkModeDebugTools::passLvlQuantity);
    // The name "ActivateTool" is bound to toolAction() itself, so a call by that name runs the
    // action without going through activateTool().
    d.call("ActivateTool", &DarkModeDebugTools::toolAction);
}
DESCRIBE(DarkModeSkipConstellation) {
    d.base<BaseDebugTool>();
    d.call("ActivateTool", &DarkModeSkipConstellation::toolAction);
}
DESCRIBE(DeepLinkDebugTool) {
    d.base<DebugSceneDependedTool>();
    d.field("setFakeDeeplinkValue", &DeepLinkDebugTool::setFakeDeeplinkValue);
    d.field("link", &DeepLinkDebugTool::link);
}
DESCRIBE(DebugToolsExperience) {
    d.base<BaseDebugComponent>();
    d.field("expText", &DebugToolsExperience::expText);
    d.field("lvlText", &DebugToolsExperience::lvlText);
    d.field("countExpInput", &DebugToolsExperience::countExpInput);
    d.call("AddExp", &DebugToolsExperience::addExp);
}
DESCRIBE(DebugToolAvgPurchaseWeight) {
    d.base<BaseDebugTool>();
    d.field("currentValue", &DebugToolAvgPurchaseWeight::currentValue);
    d.call("SetNewValue", &DebugToolAvgPurchaseWeight::setNewValue);
}
DESCRIBE(ResetValentinesTutorials) {
    d.base<BaseDebugTool>();
    d.field("startTutorForReset", &ResetValentinesTutorials::startTutorForReset);
    d.call("OnClick", &ResetValentinesTutorials::onClick);
}
DESCRIBE(SkipChestWaitng) {
    d.base<BaseDebugTool>();
    d.call("SkipWaiting", &SkipChestWaitng::skipWaiting);
}

void DarkModeDebugTools::toolAction() {
    auto levels = Text::parse<int>(passLvlQuantity->text());
    // Unreadable or negative input leaves the tool open. Zero is accepted and sent as "dark 0".
    if (!levels || *levels < 0) return;
    ToolHand::doActs("dark " + std::to_string(*levels));
    completeAction();
}

void DarkModeSkipConstellation::toolAction() {
    // Needs no number: the word "next" takes the place of the count that the tool above sends.
    ToolHand::doActs("dark next");
    completeAction();
}

void DeepLinkDebugTool::init() {
    DebugSceneDependedTool::init();
    setFakeDeeplinkValue->onClick.add({this, &DeepLinkDebugTool::setValue});
}
void DeepLinkDebugTool::setValue() {
    // The link is quoted so that it is passed on as one argument.
    if (!link->text().empty()) ToolHand::doActs("link " + ToolHand::quoted(link->text()));
}

void DebugToolsExperience::onFrame() {
    auto ranks = D::i<ExperienceController>();
    // The controller may be absent or not yet initialised in early frames; the labels keep their
    // text until it is ready.
    if (!expText || !lvlText || !ranks || !ranks->isInitialized()) return;
    expText->text = Text::format("Опыт: {0}", ranks->localCount());
    lvlText->text = Text::format("Уровень: {0}", ranks->currentLvl());
}

void DebugToolsExperience::addExp() {
    // Negative numbers pass too: -20 sends "experience -20". Only text that is no whole number is
    // ignored.
    if (auto amount = Text::parse<int>(countExpInput->text()))
        ToolHand::doActs("experience " + std::to_string(*amount));
}

void DebugToolAvgPurchaseWeight::init() {
    BaseDebugTool::init();
    auto profiles = UserProfileController::instance();
    // The field starts with the stored weight, so it shows the present value and takes the new
    // one.
    if (profiles && currentValue)
        currentValue->setText(Text::toText(profiles->userProfile()->avgPurchaseWeight()));
}

void DebugToolAvgPurchaseWeight::setNewValue() {
    auto weight = StringTools::floatTryParse(currentValue->text());
    auto profiles = UserProfileController::instance();
    // Both checks come before the call is told to ToolHand, so a press with an unreadable weight
    // leaves no trace there or in the profile.
    if (!weight || !profiles) return;
    ToolHand::tell(*this, "SetNewValue");
    profiles->userProfile()->setAvgPurchaseWeight(*weight);
    // The setter is followed by an explicit save, so that the new weight is stored with the
    // profile.
    profiles->userProfile()->saveUserProfile();
}

void ResetValentinesTutorials::onClick() {
    auto prefs = D::i<PersistentPrefsManager>();
    int first = Text::parse<int>(startTutorForReset->text()).value_or(0);
    // Runs from the typed number up to 5: a typed 4 resets "valentinetl4" and "valentinetl5".
    // Empty, unreadable or negative text starts at 0 and resets all six; 6 or more resets none.
    for (int i = std::max(first, 0); i < tutorials; ++i)
        prefs->set("valentinetl" + std::to_string(i), "-1", true);
}

void SkipChestWaitng::skipWaiting() { activateTool({this, &SkipChestWaitng::skipWaitingAction}); }
void SkipChestWaitng::skipWaitingAction() {
    Toast::log("Not implemented", Toast::LogLevel::Debug, 4);
    completeAction();
}

}
