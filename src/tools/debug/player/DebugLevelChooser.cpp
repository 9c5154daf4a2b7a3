/*
 * Gives a level's name to ToolHand as the act "targets" and stores it as a pref, from which
 * onEnable() fills the field again. startLvl() takes the name from that field, while other tools,
 * such as the level menu, call startLvlByName() directly.
 */
#include "tools/debug/player/DebugLevelChooser.h"

#include "engine/device/Prefs.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(DebugLevelChooser) {
    d.base<BaseDebugTool>();
    d.field("lvlTitleInput", &DebugLevelChooser::lvlTitleInput);
    d.call("StartLvl", &DebugLevelChooser::startLvl);
    d.call("StartLvlByName", &DebugLevelChooser::startLvlByName);
}

void DebugLevelChooser::onEnable() {
    BaseDebugTool::onEnable();
    if (std::string last = Prefs::getText(lastChosenKey); !last.empty() && lvlTitleInput)
        lvlTitleInput->setText(last);
}

void DebugLevelChooser::startLvl() {
    if (lvlTitleInput) startLvlByName(lvlTitleInput->text());
}

void DebugLevelChooser::startLvlByName(const std::string& name) {
    // An empty name also leaves the remembered one alone.
    if (name.empty()) return;
    ToolHand::doActs("targets " + ToolHand::quoted(name));
    Prefs::setText(lastChosenKey, name);
    completeAction();
}

}
