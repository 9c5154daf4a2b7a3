#include "presentation/looks/ElementLooks.h"

namespace game {

DESCRIBE(ElementLook) {
    d.field("views", &ElementLook::views);
    d.field("sprites", &ElementLook::sprites);
    d.field("icon", &ElementLook::icon_);
    d.field("view", &ElementLook::view);
    d.field("order", &ElementLook::order);
    d.field("shard", &ElementLook::shard);
    d.field("trail", &ElementLook::trail);
    d.field("sound", &ElementLook::sound).tag("names", "sounds");
}
DESCRIBE(ElementLooks) {
    d.base<Assetlet>();
    d.field("looks", &ElementLooks::looks);
}

void ElementLooks::onLoaded() {
    for (size_t i = 0; i < looks.size(); ++i)
        for (auto& view : looks[i].views) byView_.emplace(view, i);
}

const ElementLook* ElementLooks::find(const std::string& view) const {
    auto found = byView_.find(view);
    return found == byView_.end() ? nullptr : &looks[found->second];
}

}
