/*
 * Hands the idle items written in a filler's fields to a container.
 */
#include "lobby/characters/IdleContainerFiller.h"

#include "lobby/characters/DynamicIdleContainer.h"

namespace game {

DESCRIBE(IdleContainerFiller) { d.base<Scriptlet>(); }

DESCRIBE(SimpleIdleContainerFiller) {
    d.base<IdleContainerFiller>();
    d.field("idles", &SimpleIdleContainerFiller::idles);
}

std::vector<std::shared_ptr<IdleItem>> SimpleIdleContainerFiller::idleItems() {
    // Copied once and then handed out again, so that the container, which compares pointers,
    // recognises them; later changes to `idles` have no effect.
    if (items_.empty())
        for (IdleItem& item : idles) items_.push_back(std::make_shared<IdleItem>(item));
    return items_;
}

void SimpleIdleContainerFiller::init(DynamicIdleContainer& container) {
    container.updateIdleContainer(idleItems(), {});
}

}
