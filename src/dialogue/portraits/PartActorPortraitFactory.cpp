/*
 * Shows one mood node out of a list and tells listeners which one it replaced. The index is first
 * read from whichever node is active, and from then on kept by the setter.
 */
#include "dialogue/portraits/PartActorPortraitFactory.h"

namespace game {

DESCRIBE(PartActorPortraitFactory) {
    d.base<Scriptlet>().implements<IActorPortrait, IActorPortraitFactory, IBarkBlobPosition>();
    d.field("portraits", &PartActorPortraitFactory::portraits);
    d.field("barkPosition", &PartActorPortraitFactory::barkPosition_);
    d.field("blobPosition", &PartActorPortraitFactory::blobPosition_);
}

int PartActorPortraitFactory::currentPortrait() const {
    // While no node is active the result stays -1, and the next call searches again.
    if (currentPortrait_ < 0) {
        auto shown =
            std::ranges::find_if(portraits, [](auto& portrait) { return portrait && portrait->isActive(); });
        if (shown != portraits.end()) currentPortrait_ = int(shown - portraits.begin());
    }
    return currentPortrait_;
}

void PartActorPortraitFactory::setPortrait(int pic) {
    int before = currentPortrait();
    auto isThere = [this](int index) {
        return index >= 0 && index < int(portraits.size()) && portraits[size_t(index)];
    };
    // `pic` counts from 1: 3 selects index 2, while 0 or a missing mood falls back to index 0.
    currentPortrait_ = isThere(pic - 1) ? pic - 1 : 0;
    node()->setActive(true);
    for (auto& portrait : portraits)
        if (portrait) portrait->setActive(false);
    if (isThere(currentPortrait_)) portraits[size_t(currentPortrait_)]->setActive(true);
    portraitChanged.raise(before);
}

}
