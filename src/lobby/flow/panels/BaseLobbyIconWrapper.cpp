/*
 * Holds an icon under its own node and listens to its hiding and showing, until deinit lets it go.
 */
#include "lobby/flow/panels/BaseLobbyIconWrapper.h"

namespace game {

DESCRIBE(BaseLobbyIconWrapper) { d.base<Scriptlet>(); }

void BaseLobbyIconWrapper::setIcon(Ref<BaseLobbyIcon> icon) {
    icon_ = std::move(icon);
    // The icon's own offset and scale are reset below, so it sits at the wrapper's origin.
    icon_->node()->setParent(node(), Keep::Local);
    icon_->node()->setLocalPosition({});
    icon_->node()->setLocalScale({1, 1, 1});
    icon_->hidden.add({this, &BaseLobbyIconWrapper::onIconHidden});
    icon_->shown.add({this, &BaseLobbyIconWrapper::onIconShown});
}

void BaseLobbyIconWrapper::deinit() {
    // A second call finds no icon and merely deactivates.
    if (auto icon = std::exchange(icon_, {})) {
        icon->hidden.remove({this, &BaseLobbyIconWrapper::onIconHidden});
        icon->shown.remove({this, &BaseLobbyIconWrapper::onIconShown});
    }
    setActive(false);
}

}
