#include "lobby/panels/IconName.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(IconName) {
    d.base<Scriptlet>();
    d.field("button", &IconName::button);
    d.field("places", &IconName::places);
}

std::string IconName::key() const { return "touchedIcon_" + button->node()->name; }

void IconName::onStart() { button->onClick.add({this, &IconName::onTouched}); }

void IconName::onEnable() {
    auto prefs = D::i<IPersistentPrefs>();
    bool isKnown = !prefs || prefs->getInt(key(), 0);
    showOthers(isKnown);
    if (isKnown) node()->setActive(false);
}

void IconName::onTouched() {
    if (!node()->isActive()) return;
    D::i<IPersistentPrefs>()->setInt(key(), 1);
    node()->setActive(false);
    showOthers(true);
}

void IconName::showOthers(bool areSeen) {
    for (auto& place : places) place->alpha = areSeen ? 1 : 0;
}

}
