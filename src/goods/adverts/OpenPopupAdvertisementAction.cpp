/*
 * Opens a popup by its name once a film was watched to its end, and tells its own listeners when
 * the popup opens and closes.
 */
#include "goods/adverts/OpenPopupAdvertisementAction.h"

#include "core/registry/ComponentProvider.h"
#include "ui/popups/IPopupManager.h"
#include "ui/popups/Popup.h"

namespace game {

DESCRIBE(OpenPopupAdvertisementAction) {
    d.base<AdvertisementWatchCompleteAction>();
    d.field("popupName", &OpenPopupAdvertisementAction::popupName).tag("names", "popups");
    d.field("parameters", &OpenPopupAdvertisementAction::parameters);
    d.field("onPopupOpened", &OpenPopupAdvertisementAction::onPopupOpened);
    d.field("onPopupClosed", &OpenPopupAdvertisementAction::onPopupClosed);
}

void OpenPopupAdvertisementAction::onWatchSuccessfullyComplete() {
    auto opened = [this](const Ref<Popup>& popup) {
        // The window gets its parameters before onPopupOpened is raised, so listeners find it
        // already set up. They are read at the opening, not when the popup is asked for.
        popup->objectiveInit(PopupArguments(parameters.begin(), parameters.end()));
        onPopupOpened.raise();
    };
    D::i<IPopupManager>()->openPopup(
        popupName, {.opened = {this, opened}, .closed = {this, [this] { onPopupClosed.raise(); }}});
}

}
