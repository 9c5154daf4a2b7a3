/*
 * Shows one of several pictures on the portrait and switches its node on, falling back to the
 * first picture when the wanted one isn't there.
 */
#include "dialogue/spare/SimpleActorPortraitFactory.h"

namespace game {

DESCRIBE(SimpleActorPortrait) {
    d.base<Scriptlet>();
    d.field("imgPortrait", &SimpleActorPortrait::imgPortrait);
}
DESCRIBE(SimpleActorPortraitFactory) {
    d.base<Scriptlet>().implements<IActorPortrait, IActorPortraitFactory>();
    d.field("actorPortrait", &SimpleActorPortraitFactory::actorPortrait);
    d.field("portraits", &SimpleActorPortraitFactory::portraits);
}

void SimpleActorPortraitFactory::setPortrait(int pic) {
    // Without a portrait or pictures the node is left as it is, on or off.
    if (!actorPortrait || portraits.empty()) return;
    auto isThere = [this](int index) {
        if (index < 0 || index >= int(portraits.size())) return false;
        auto& picture = portraits[size_t(index)];
        return picture.isLoaded() || !picture.isEmpty();
    };
    // Moods count from 1, the list from 0: mood 3 is index 2. With two pictures, or for mood 0, it
    // becomes index 0, which is taken without a further check.
    currentPortrait_ = isThere(pic - 1) ? pic - 1 : 0;
    actorPortrait->imgPortrait->sprite = portraits[size_t(currentPortrait_)].sprite();
    node()->setActive(true);
}

}
