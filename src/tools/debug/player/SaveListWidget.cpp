/*
 * Fills a dropdown with the names of the saves whenever the widget is enabled, and again 0.3
 * seconds after a press of the save button.
 */
#include "tools/debug/player/SaveListWidget.h"

#include "tools/debug/player/AppDataProcessor.h"

namespace game {

DESCRIBE(SaveListWidget) {
    d.base<BaseDebugComponent>();
    d.field("savesPopupList", &SaveListWidget::savesPopupList);
    d.call("OnMakeSaveClick", &SaveListWidget::onMakeSaveClick);
}

void SaveListWidget::onEnable() {
    BaseDebugComponent::onEnable();
    updateSaveList();
}

void SaveListWidget::updateSaveList() {
    savesPopupList->options = AppDataProcessor().getSavesList();
    // The first save is chosen, or -1, no entry, when there are none.
    savesPopupList->setValue(savesPopupList->options.empty() ? -1 : 0);
    savesPopupList->refresh();
}

// The press has only just asked for it.
Steplet SaveListWidget::waitForSave() {
    co_yield RealSeconds{0.3};
    updateSaveList();
}

}
