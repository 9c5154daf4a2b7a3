/*
 * Answers which look belongs to a view. find() asks the looks set by dress() first, then those
 * loaded with the asset, and at last makes one from the picture named after the view.
 */
#include "presentation/looks/ElementLooks.h"

namespace game {

DESCRIBE(ElementLook) {
    d.field("views", &ElementLook::views);
    d.field("sprites", &ElementLook::sprites);
    d.field("icon", &ElementLook::icon_);
    d.field("view", &ElementLook::view);
    d.field("edges", &ElementLook::edges);
    d.field("order", &ElementLook::order);
    d.field("shards", &ElementLook::shards);
    d.field("thrown", &ElementLook::thrown);
    d.field("glow", &ElementLook::glow);
    d.field("trail", &ElementLook::trail);
    d.field("sound", &ElementLook::sound).tag("names", "sounds");
}
DESCRIBE(ElementLooks) {
    d.base<Assetlet>();
    d.field("looks", &ElementLooks::looks);
}

void ElementLooks::onLoaded() {
    for (auto& look : looks) {
        // All views of a look share one copy. If two looks name the same view, emplace keeps the
        // first.
        auto shared = std::make_shared<ElementLook>(look);
        for (auto& view : look.views) byView_.emplace(view, shared);
    }
}

void ElementLooks::dress(const std::vector<ElementLook>& looks) {
    // Pointers that find() gave out for dressed looks end here, so they must not be kept across
    // this call.
    dressed_.clear();
    for (auto& look : looks)
        for (auto& view : look.views) dressed_.emplace(view, std::make_shared<ElementLook>(look));
}

const ElementLook* ElementLooks::find(const std::string& view) {
    if (auto dress = dressed_.find(view); dress != dressed_.end()) return dress->second.get();
    // A look made below is stored through this reference and found directly next time; a view
    // without a picture stays null and is tried again.
    auto& look = byView_[view];
    if (!look)
        if (auto sprite = Assets::load<Sprite>("blocks/" + view)) {
            ElementLook own;
            own.sprites = {sprite};
            look = std::make_shared<ElementLook>(own);
        }
    return look.get();
}

}
