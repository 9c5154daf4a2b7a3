#include "lobby/panels/PopupRewardViewsContainer.h"

#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(PopupRewardViewsContainer) {
    d.base<Scriptlet>();
    d.field("items", &PopupRewardViewsContainer::items);
    d.field("width", &PopupRewardViewsContainer::width);
}

void PopupRewardViewsContainer::init() {
    views_.resize(items.size());
    oldParents_.resize(items.size());
}

int PopupRewardViewsContainer::size() const {
    return int(std::ranges::count_if(views_, [](auto& view) { return bool(view); }));
}

void PopupRewardViewsContainer::stretch(int places) {
    while (capacity() < places) items.push_back(instantiate(items.front(), items.front()->parent()));
    init();
    float each = items.front()->get<UiRect>()->size().x,
          scale = std::min(1.f, width / (each * float(places)));
    for (int i = 0; i < places; ++i) {
        items[size_t(i)]->setLocalPosition({(float(i) - float(places - 1) / 2) * each * scale, 0, 0});
        items[size_t(i)]->setLocalScale({scale, scale, 1});
    }
}

bool PopupRewardViewsContainer::addViews(const std::vector<View>& views) {
    if (isRow()) stretch(int(views.size()));
    return std::ranges::all_of(views, [this](auto& view) { return addView(view); });
}

bool PopupRewardViewsContainer::addView(const View& view) {
    auto place = std::ranges::find_if(views_, [](auto& one) { return !one; });
    if (place == views_.end()) return false;
    addView(view, int(place - views_.begin()));
    return true;
}

void PopupRewardViewsContainer::addView(const View& view, int index) {
    oldParents_[size_t(index)] = view->node()->parent();
    views_[size_t(index)] = view;
    view->node()->setParent(items[size_t(index)], Keep::Local);
    view->node()->setLocalPosition({});
}

void PopupRewardViewsContainer::free() {
    for (int i = 0; i < capacity(); ++i) removeView(i);
}

void PopupRewardViewsContainer::removeView(int index) {
    auto view = std::exchange(views_[size_t(index)], {});
    auto parent = std::exchange(oldParents_[size_t(index)], {});
    if (view && parent) view->node()->setParent(parent, Keep::Local);
}

void PopupRewardViewsContainer::removeView(const View& view) {
    auto place = std::ranges::find(views_, view);
    if (view && place != views_.end()) removeView(int(place - views_.begin()));
}

}
