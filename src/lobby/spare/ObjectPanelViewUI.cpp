/*
 * Turns a click on one button into a call of changeObjectView_ with the state that init gave it.
 */
#include "lobby/spare/ObjectPanelViewUI.h"

namespace game {

DESCRIBE(ObjectPanelViewUI) {
    d.base<PoolableScriptlet>();
    d.field("selected", &ObjectPanelViewUI::selected);
    d.field("image", &ObjectPanelViewUI::image);
    d.field("button", &ObjectPanelViewUI::button);
}

void ObjectPanelViewUI::onCreate() {
    // Added once, not in init: a button used again gets no second listener, and the click reads
    // what the latest init stored.
    button->onClick.add({this, [this] { changeObjectView_(state_); }});
}

void ObjectPanelViewUI::init(std::string state, const Ref<Sprite>& preview,
                             Action<std::string> changeObjectView) {
    state_ = std::move(state);
    image->sprite = preview;
    changeObjectView_ = std::move(changeObjectView);
}

}
