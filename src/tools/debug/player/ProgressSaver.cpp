/*
 * Both buttons just send acts, "keep" and "restore", to the tool hand. load restores nothing
 * itself: it leaves the name in a pref, which ProgressAppDataReplacer reads and removes, and
 * quits.
 */
#include "tools/debug/player/ProgressSaver.h"

#include "engine/base/Error.h"
#include "engine/device/Device.h"
#include "tools/debug/ToolHand.h"
#include "tools/debug/player/AppDataProcessor.h"
#include "tools/debug/player/ProgressAppDataReplacer.h"

namespace game {

DESCRIBE(ProgressSaver) {
    d.base<BaseDebugComponent>();
    d.field("label", &ProgressSaver::label);
    d.field("cpNameInput", &ProgressSaver::cpNameInput);
    d.call("SaveClick", &ProgressSaver::saveClick);
    d.call("LoadClick", &ProgressSaver::loadClick);
}

void ProgressSaver::saveClick() { ToolHand::doActs("keep " + ToolHand::quoted(cpNameInput->text())); }

void ProgressSaver::loadClick() {
    if (!label->text.empty()) ToolHand::doActs("restore " + ToolHand::quoted(label->text));
}

void ProgressSaver::load(const std::string& name) {
    auto names = AppDataProcessor().getSavesList();
    // Tested before the pref is written, so an unknown name neither leaves a pref behind nor ends
    // the game.
    if (std::ranges::find(names, name) == names.end()) throw Error("There's no save with such name: " + name);
    Prefs::setText(ProgressAppDataReplacer::key, name);
    Prefs::save();
    Device::quit();
}

}
