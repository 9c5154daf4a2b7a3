/*
 * Opens and closes tabs with their content, and keeps one tab of a group open at a time. A tab
 * announces each change through onStatusChanged; the controller listens and closes the tab that
 * was open before.
 */
#include "ui/popups/PopupTab.h"

namespace game {

DESCRIBE(PopupTabContent) { d.base<Scriptlet>(); }
DESCRIBE(PopupTab) {
    d.base<Scriptlet>();
    d.field("onOpenEvent", &PopupTab::onOpenEvent);
    d.field("onOffObjects", &PopupTab::onOffObjects);
    d.field("tabContent", &PopupTab::tabContent);
    d.call("Open", &PopupTab::open);
}

void PopupTab::onCreate() {
    if (tabContent) tabContent->initialize();
}

void PopupTab::open() {
    if (isOpened_) return;
    change(true);
    onOpenEvent.raise();
}

void PopupTab::close() {
    if (isOpened_) change(false);
}

void PopupTab::hide() {
    // Closed first, so the content gets onClosed() before the tab's node goes inactive.
    close();
    node()->setActive(false);
    isShowed_ = false;
}

void PopupTab::show() {
    node()->setActive(true);
    isShowed_ = true;
}

void PopupTab::change(bool isOpened) {
    // Set before anything is told, because the controller reads isOpened() in its handler.
    isOpened_ = isOpened;
    if (tabContent) {
        tabContent->node()->setActive(isOpened);
        isOpened ? tabContent->onShowed() : tabContent->onClosed();
    }
    onOffObjects.setStatus(isOpened);
    onStatusChanged.raise(this);
}

TabsController::TabsController(const std::vector<Ref<PopupTab>>& tabs) {
    for (auto& tab : tabs) add(tab);
}

TabsController::~TabsController() {
    // Tabs may outlive the controller and would otherwise call into a destroyed object.
    for (auto& tab : tabs_)
        if (tab) tab->onStatusChanged.remove({this, &TabsController::onStatusChanged});
}

void TabsController::add(const Ref<PopupTab>& tab) {
    if (!tab || std::ranges::count(tabs_, tab)) return;
    tabs_.push_back(tab);
    tab->onStatusChanged.add({this, &TabsController::onStatusChanged});
    // Must follow the subscription: currentTab_ is set by the event that open() raises. The first
    // closed tab added thus becomes the current one.
    if (!currentTab_) tab->open();
}

void TabsController::openTab(const Ref<PopupTab>& tab) {
    if (tab) tab->open();
}

Ref<PopupTab> TabsController::getTab(int tabIndex) const {
    // An index out of range gives null, which openTab() accepts.
    return tabIndex >= 0 && size_t(tabIndex) < tabs_.size() ? tabs_[size_t(tabIndex)] : nullptr;
}

void TabsController::onStatusChanged(const Ref<PopupTab>& tab) {
    if (!tab->isOpened() || tab == currentTab_) return;
    // currentTab_ changes before the old tab closes. When B opens over A, A's closing event comes
    // back here and is ignored, since A is no longer open.
    if (auto before = std::exchange(currentTab_, tab)) before->close();
}

}
