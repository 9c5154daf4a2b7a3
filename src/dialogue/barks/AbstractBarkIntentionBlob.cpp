/*
 * Stores the character and the icon before the setup hooks run, so that they can read them, and
 * switches the node on last.
 */
#include "dialogue/barks/AbstractBarkIntentionBlob.h"

namespace game {

DESCRIBE(AbstractBarkIntentionBlob) { d.base<Scriptlet>(); }

void AbstractBarkIntentionBlob::show(const std::string& characterName, const std::string& iconName) {
    characterName_ = characterName;
    iconName_ = iconName;
    setupBlob();
    setupFollowTarget();
    node()->setActive(true);
}

}
