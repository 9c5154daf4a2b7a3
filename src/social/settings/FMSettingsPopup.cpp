/*
 * Hands its tabs to the controller in their listed order when created, and opens the page whose
 * index comes as first argument.
 */
#include "social/settings/FMSettingsPopup.h"

namespace game {

DESCRIBE(FMSettingsPopup) {
    d.base<VexelUIPopup>();
    d.field("tabs", &FMSettingsPopup::tabs);
}

void FMSettingsPopup::onCreate() {
    VexelUIPopup::onCreate();
    for (auto& tab : tabs) controller_.add(tab);
}

void FMSettingsPopup::objectiveInit(const PopupArguments& arguments) {
    if (!arguments.empty()) openTab(arguments[0].to<int>());
}

}
