/*
 * Puts an icon into its own node and passes the icon's events on as its own, with itself as the
 * sender.
 */
#include "lobby/panels/BaseLobbyIconWrapper.h"

#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(BaseLobbyIconWrapper) { d.base<Scriptlet>(); }

void BaseLobbyIconWrapper::setIcon(Ref<BaseLobbyIcon> icon) {
    icon_ = std::move(icon);
    icon_->node()->setParent(node(), Keep::Local);
    if (auto rect = icon_->node()->get<UiRect>()) rect->setAnchoredPosition({}); // the place may still move
    icon_->node()->setLocalScale({1, 1, 1});
    icon_->hidden.add({this, &BaseLobbyIconWrapper::onIconHidden});
    icon_->shown.add({this, &BaseLobbyIconWrapper::onIconShown});
}

// Needed before setIcon() gets another icon, because setIcon() doesn't unsubscribe from the one
// before. Without an icon it only hides the place.
void BaseLobbyIconWrapper::deinit() {
    if (auto icon = std::exchange(icon_, {})) {
        icon->hidden.remove({this, &BaseLobbyIconWrapper::onIconHidden});
        icon->shown.remove({this, &BaseLobbyIconWrapper::onIconShown});
    }
    setActive(false);
}

}
