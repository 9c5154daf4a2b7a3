/*
 * Fills a drop-down with the short names from PopupsList once at init, and opens the chosen popup
 * on a press.
 */
#include "tools/debug/game/PopupSelector.h"

#include "core/registry/ComponentProvider.h"
#include "ui/popups/IPopupManager.h"
#include "ui/popups/PopupsList.h"

namespace game {

DESCRIBE(PopupSelector) {
    d.base<BaseDebugComponent>();
    d.field("popupsDropDown", &PopupSelector::popupsDropDown);
    d.call("OpenPopup", &PopupSelector::openPopup);
}

void PopupSelector::init() {
    BaseDebugComponent::init();
    updatePopups();
}

void PopupSelector::updatePopups() {
    popupsDropDown->options.clear();
    for (auto& popup : PopupsList::instance()->popupsInfo)
        popupsDropDown->options.push_back(popup.link.shortName);
    popupsDropDown->refresh();
}

void PopupSelector::openPopup() {
    // Popups are closed one by one until none is active, and only then is the name looked at: with
    // nothing chosen, or a name the list doesn't know, the press just closes.
    auto popups = D::i<IPopupManager>();
    while (auto open = popups->activePopup()) popups->closePopup(open, true);
    std::string name = popupsDropDown->chosen();
    if (!name.empty() && PopupsList::instance()->isPopupExist(name)) popups->openPopup(name);
}

}
