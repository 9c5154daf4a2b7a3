/*
 * Switches the node's Drawable on or off at the start and whenever language or texts change.
 */
#include "core/i18n/SeenInLanguage.h"

#include "core/i18n/Localization.h"
#include "engine/draw/Drawable.h"
#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(SeenInLanguage) {
    d.base<Scriptlet>();
    d.field("language", &SeenInLanguage::language);
    d.field("inOthers", &SeenInLanguage::inOthers);
}

void SeenInLanguage::onStart() {
    listen(Localization::onLocalize, {this, &SeenInLanguage::update});
    update();
}

void SeenInLanguage::update() {
    // The != turns the answer round for inOthers: with "Russian" here and English in use, false !=
    // true enables it.
    if (auto drawn = node()->get<Drawable>().as<Scriptlet>())
        drawn->setEnabled((Localization::language() == language) != inOthers);
}

}
