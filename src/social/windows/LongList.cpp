#include "social/windows/LongList.h"

namespace game {

DESCRIBE(LongList) {
    d.base<Scriptlet>();
    d.field("scrollView", &LongList::scrollView);
    d.field("original", &LongList::original);
    d.field("rowHeight", &LongList::rowHeight);
    d.field("above", &LongList::above);
    d.field("below", &LongList::below);
}

float LongList::viewHeight() const { return scrollView->node()->get<UiRect>()->size().y; }

void LongList::show(int count, Action<int, Ref<SceneNode>> fill) {
    count_ = count;
    fill_ = std::move(fill);
    auto content = scrollView->content;
    float height = rowHeight * float(count) + above + below, room = std::max(0.f, height - viewHeight());
    content->setSizeDelta({content->sizeDelta().x, std::max(height, viewHeight())});
    content->setAnchoredPosition({0, std::clamp(content->anchoredPosition().y, 0.f, room)});
    refresh();
}

void LongList::refresh() {
    std::ranges::fill(shown_, -1);
    update();
}

// Row i is always shown by the same one of the nodes, so scrolling fills only what is new.
void LongList::update() {
    if (!fill_) return;
    size_t needed = size_t(viewHeight() / rowHeight) + 2;
    while (rows_.size() < needed) {
        rows_.push_back(instantiate(original, scrollView->content->node()));
        shown_.push_back(-1);
    }
    int first = std::max(0, int((scrollView->content->anchoredPosition().y - above) / rowHeight));
    for (int index = first; index < first + int(rows_.size()); ++index) {
        size_t place = size_t(index) % rows_.size();
        auto& row = rows_[place];
        row->setActive(index < count_);
        if (index >= count_ || shown_[place] == index) continue;
        shown_[place] = index;
        row->get<UiRect>()->setAnchoredPosition({0, -above - rowHeight * (float(index) + 0.5f)});
        fill_(index, row);
    }
}

Ref<SceneNode> LongList::rowOf(int index) const {
    auto place = std::ranges::find(shown_, index);
    return place == shown_.end() ? nullptr : rows_[size_t(place - shown_.begin())];
}

void LongList::scrollTo(int index) {
    auto content = scrollView->content;
    float room = std::max(0.f, content->sizeDelta().y - viewHeight());
    float middle = above + rowHeight * (float(index) + 0.5f) - viewHeight() / 2;
    content->setAnchoredPosition({0, std::clamp(middle, 0.f, room)});
    update();
}

}
