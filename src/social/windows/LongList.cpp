/*
 * Shows a long list with a few row nodes that are used over and over. show() sets the number of
 * rows and the function that fills them, and update(), run each frame, places and fills those that
 * have come into view. shown_ runs parallel to rows_ and tells which index a node holds. close()
 * leaves a shrinking copy in gaps_, which pushes the rows behind it down until it has shut. So
 * close() belongs before show(), while the old rows are still displayed.
 */
#include "social/windows/LongList.h"

#include "engine/scene/Time.h"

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
    // With 10 rows of 96 and the margins of 10 the height is 980, and a view of 500 can scroll by
    // 480. The clamp below brings the content back when the list has become shorter.
    float height = rowHeight * float(count) + above + below, room = std::max(0.f, height - viewHeight());
    content->setSizeDelta({content->sizeDelta().x, std::max(height, viewHeight())});
    content->setAnchoredPosition({0, std::clamp(content->anchoredPosition().y, 0.f, room)});
    refresh();
}

void LongList::close(int row, int next) {
    auto gone = rowOf(row);
    if (!gone) return;
    // The node itself will be filled with another row, so a copy does the closing. A row out of
    // sight leaves no gap.
    auto copy = instantiate(gone, scrollView->content->node());
    copy->toFirst(); // the others slide over it
    gaps_.push_back({copy, next, Time::real()});
}

void LongList::closeGaps() {
    std::erase_if(gaps_, [](auto& gap) {
        bool isClosed = !gap.row || Time::real() >= gap.begin + closing;
        if (isClosed && gap.row) destroy(gap.row);
        return isClosed;
    });
    // Needs gaps_ from the top down, as each gap is moved by the heights of those before it.
    float others = 0; // gaps above
    for (auto& gap : gaps_) {
        float height = heightOf(gap), top = above + rowHeight * float(gap.next) + others;
        gap.row->get<UiRect>()->setAnchoredPosition({0, -top - height / 2});
        gap.row->setLocalScale({1, height / rowHeight, 1});
        others += height;
    }
}

float LongList::heightOf(const Gap& gap) const {
    float rest = 1 - float(std::clamp((Time::real() - gap.begin) / closing, 0., 1.));
    // Shuts fast at first and then slower: halfway through the time a quarter is left, 24 of 96.
    return rowHeight * rest * rest;
}

float LongList::topOf(int index) const {
    float top = above + rowHeight * float(index);
    for (auto& gap : gaps_)
        if (gap.next <= index) top += heightOf(gap);
    return top;
}

void LongList::refresh() {
    std::ranges::fill(shown_, -1);
    update();
}

// Row i is always shown by the same one of the nodes, so scrolling fills only what is new.
void LongList::update() {
    if (!fill_) return;
    // Two more than fit whole, for the rows cut off at both edges: a view of 500 with rows of 96
    // gets 5 + 2 = 7.
    size_t needed = size_t(viewHeight() / rowHeight) + 2;
    while (rows_.size() < needed) {
        rows_.push_back(instantiate(original, scrollView->content->node()));
        shown_.push_back(-1);
    }
    // Asked before closeGaps(), so that in the frame in which the last gap goes the rows are still
    // moved to their final places.
    bool isSliding = !gaps_.empty();
    closeGaps();
    int first = std::max(0, int((scrollView->content->anchoredPosition().y - above) / rowHeight));
    for (int index = first; index < first + int(rows_.size()); ++index) {
        // With 7 nodes index 9 uses node 2. When scrolling moves the first index from 2 to 3, only
        // that node changes, from row 2 to row 9.
        size_t place = size_t(index) % rows_.size();
        auto& row = rows_[place];
        row->setActive(index < count_);
        if (index >= count_) continue;
        bool isNew = std::exchange(shown_[place], index) != index;
        if (isNew || isSliding) row->get<UiRect>()->setAnchoredPosition({0, -topOf(index) - rowHeight / 2});
        if (isNew) fill_(index, row);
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
    // Rounded to whole rows. For index 10 in a view of 480 the middle is 10 + 1008 - 240 = 778,
    // which becomes 8 * 96 = 768. Near the end of the list the clamp decides instead.
    content->setAnchoredPosition({0, std::clamp(std::round(middle / rowHeight) * rowHeight, 0.f, room)});
    update();
}

}
