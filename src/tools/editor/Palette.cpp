/*
 * Lays groups of wares out as a scrolling grid with captions, and finds the ware under the pointer
 * in the same layout. arrange() makes one flat list of items from the groups, the search and the
 * set of unfolded groups, and has to run after a change to one of them. Painting and pointing both
 * go through that list, with pointOf() adding the scroll. Items point into groups_, so they hold
 * only as long as the groups stay as they are.
 */
#include "tools/editor/Palette.h"

#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/draw/Brush.h"
#include "engine/ui/Canvas.h"

namespace game {

DESCRIBE(Palette) {
    d.base<Graphic>().implements<IPointer>();
    d.field("chosenGround", &Palette::chosenGround);
    d.field("own", &Palette::own);
    d.field("ownNames", &Palette::ownNames);
}

namespace {

constexpr float across = 47.5f, down = 41, picture = 38, caption = 22;
constexpr size_t columns = 5;

}

void Palette::onStart() {
    std::map<std::string, Ref<Sprite>> pictures;
    // Pictures and names belong together by their index; what one list has beyond the other is
    // ignored.
    for (size_t i = 0; i < std::min(own.size(), ownNames.size()); ++i) pictures[ownNames[i]] = own[i];
    groups_ = allWares(pictures);
    arrange();
}

void Palette::search(const std::string& part) {
    part_ = Text::lower(Text::trim(part));
    scroll_ = 0;
    arrange();
}

void Palette::arrange() {
    items_.clear();
    float top = 0;
    for (size_t g = 0; g < groups_.size(); ++g) {
        auto& group = groups_[g];
        std::vector<const Ware*> wares;
        for (auto& ware : group.wares)
            if (part_.empty() || Text::lower(ware.name).find(part_) != std::string::npos)
                wares.push_back(&ware);
        if (wares.empty()) continue;
        // A search shows all it finds, even in groups that are folded, and needs no cell to unfold
        // them.
        bool isOpen = !part_.empty() || unfolded_.contains(g);
        size_t shown = isOpen ? wares.size() : std::min(group.shown, wares.size());
        items_.push_back({{0, top + caption / 2}, nullptr, g, group.name, true});
        top += caption;
        // One more cell folds or unfolds the group. With 12 wares of which 8 are shown, the ninth
        // cell says "+4".
        bool hasMore = part_.empty() && wares.size() > group.shown;
        for (size_t i = 0; i < shown + (hasMore ? 1 : 0); ++i) {
            // The column and row come from whole numbers: cell 7 is in column 2 of row 1, so x is
            // 19 + 95 = 114 and y is 60 below `top`.
            Vec2 place(picture / 2 + float(i % columns) * across,
                       top + picture / 2 + float(i / columns) * down);
            if (i < shown)
                items_.push_back({place, wares[i]});
            else
                items_.push_back(
                    {place, nullptr, g, isOpen ? "–" : "+" + std::to_string(wares.size() - shown)});
        }
        // Rounded up to whole rows: 9 cells give (9 + 4) / 5 = 2 rows, which are 82 high.
        top += float((shown + (hasMore ? 1 : 0) + columns - 1) / columns) * down;
    }
    height_ = top;
    // One for each item, by the same index as in paint().
    texts_ = std::vector<DrawnText>(items_.size());
}

// Items count downwards from the top of the list, while y grows upwards here. With the upper edge
// at 300, an item at 60 and a scroll of 41 is at 281.
Vec2 Palette::pointOf(const Item& item) const {
    return {rect().x + 2 + item.place.x, rect().max().y - item.place.y + scroll_};
}
// Items that the edge would cut are neither drawn nor found by the pointer.
bool Palette::isSeen(const Item& item) const {
    float y = pointOf(item).y, half = item.isCaption ? caption / 2 : picture / 2;
    return y - half >= rect().y && y + half <= rect().max().y + 1;
}

std::optional<Vec2> Palette::toOwn(Vec2 screen) const {
    auto point = Canvas::toLocal(node(), screen);
    return point && contains(*point) ? point : std::nullopt;
}

const Palette::Item* Palette::itemAt(Vec2 screen) const {
    auto point = toOwn(screen);
    for (auto& item : items_) {
        Vec2 way = point.value_or(Vec2()) - pointOf(item);
        // The whole cell counts, not just the picture, so there are no gaps between neighbours.
        bool isNear = std::abs(way.x) < across / 2 && std::abs(way.y) < down / 2;
        if (point && isNear && !item.isCaption && isSeen(item)) return &item;
    }
    return nullptr;
}

std::string Palette::pointed() const {
    auto* item = itemAt(Input::pointer());
    return item && item->ware ? item->ware->name : "";
}

std::string Palette::helpOf(const std::string& ware) const {
    for (auto& group : groups_)
        for (auto& one : group.wares)
            if (one.name == ware) return one.help;
    return "";
}

void Palette::onClick(const PointerEvent& event) {
    auto* item = itemAt(event.position);
    if (!item) return;
    if (item->ware) return choose(std::string(item->ware->name));
    // insert() fails if the group was unfolded, and then it is folded again. arrange() rebuilds
    // the items, so `item` mustn't be used after it.
    if (!unfolded_.insert(item->group).second) unfolded_.erase(item->group);
    arrange();
}

void Palette::choose(const std::string& ware) {
    bool isThere = std::ranges::any_of(
        groups_, [&](auto& group) { return std::ranges::count(group.wares, ware, &Ware::name) > 0; });
    // Thrown before anything changes, so the earlier choice stays.
    if (!isThere) throw Error("the palette has no " + ware);
    chosen_ = ware;
    onChoose.raise(ware);
}

void Palette::onFrame() {
    float most = std::max(0.f, height_ - rect().height);
    if (float steps = Input::wheel().y; steps != 0 && toOwn(Input::pointer())) scroll_ -= steps * down;
    // In each frame, because folding or a search can make the list shorter than the scroll.
    scroll_ = std::clamp(scroll_, 0.f, most);
}

void Palette::paint(Brush& brush, const Colour&) {
    auto* pointed = itemAt(Input::pointer());
    auto draw = [&](const Ref<Sprite>& sprite, Vec2 middle, float size, float angle) {
        if (!sprite) return;
        // The longer side gets `size`; the 0.01 keeps an empty sprite from dividing by zero.
        float scale = size / std::max({0.01f, sprite->size().x, sprite->size().y});
        Affine place =
            node()->world() * Affine::make(middle, Quat::fromEuler({0, 0, angle}), {scale, scale, 1});
        Vec2 off = sprite->bounds().centre(); // of those whose node isn't in their middle
        // Moved through the turned and scaled matrix, so the picture's centre lands on `middle` at
        // whatever angle.
        place.origin = place.point(Vec2() - off);
        brush.draw(*sprite, place, {});
    };
    const TextLook plain{.colour = *Colour::parse("#a9d6f2")},
        onPicture{.colour = {}, .rimColour = *Colour::parse("#0b3350"), .rim = 2};
    auto write = [&](DrawnText& text, const std::string& words, Rect area, float size, Align align,
                     const TextLook& look) {
        text.set(words, {.font = {}, .size = size, .align = align}, area.size());
        Affine place = node()->world();
        place.origin = place.point(area.min());
        text.draw(brush, place, look);
    };
    for (size_t i = 0; i < items_.size(); ++i) {
        auto& item = items_[i];
        if (!isSeen(item)) continue;
        Vec2 middle = pointOf(item);
        if (item.isCaption) {
            write(texts_[i], item.text, {middle.x, middle.y - caption / 2, rect().width, caption}, 15,
                  Align::Left, plain);
            continue;
        }
        // Drawn before the picture, to lie beneath it.
        if (item.ware && item.ware->name == chosen_) draw(chosenGround, middle, picture + 6, 0);
        if (item.ware)
            draw(item.ware->picture, middle + Vec2(0, item.ware->lift * picture),
                 &item == pointed ? picture : picture - 4, item.ware->angle);
        const std::string& words = item.ware ? item.ware->word : item.text;
        if (!words.empty())
            write(texts_[i], words, {middle.x - across / 2, middle.y - down / 2, across, down}, 15,
                  Align::Centre, item.ware ? onPicture : plain);
    }
}

}
