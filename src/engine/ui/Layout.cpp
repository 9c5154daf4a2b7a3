/*
 * Places children in lines. arrange() gathers those that take part, lets the subclass split them
 * through lines(), measures each line and the whole block, and then sets sizes and positions from
 * the top down. Rows, columns and grids differ only in how they split, and the grid also in giving
 * each child the same size through sizeOf().
 */
#include "engine/ui/Layout.h"

namespace engine {

DESCRIBE(LayoutElement) {
    d.base<Scriptlet>();
    d.field("ignore", &LayoutElement::ignore);
    d.field("size", &LayoutElement::size);
}
DESCRIBE_ENUM(Align, UpperLeft, Upper, UpperRight, Left, Centre, Right, LowerLeft, Lower, LowerRight);

DESCRIBE(LayoutGroup) {
    d.base<Scriptlet>();
    d.field("padding", &LayoutGroup::padding);
    d.field("spacing", &LayoutGroup::spacing);
    d.field("align", &LayoutGroup::align);
    d.field("fitSelf", &LayoutGroup::fitSelf);
}
DESCRIBE(LayoutRow) { d.base<LayoutGroup>(); }
DESCRIBE(LayoutColumn) { d.base<LayoutGroup>(); }
DESCRIBE(LayoutGrid) {
    d.base<LayoutGroup>();
    d.field("cellSize", &LayoutGrid::cellSize);
}

using Children = std::vector<Ref<UiRect>>;

std::vector<Children> LayoutRow::lines(const Children& children, Vec2) const { return {children}; }

std::vector<Children> LayoutColumn::lines(const Children& children, Vec2) const {
    std::vector<Children> lines;
    for (auto& child : children) lines.push_back({child});
    return lines;
}

std::vector<Children> LayoutGrid::lines(const Children& children, Vec2 space) const {
    // Each cell but the last brings a spacing, so one is added to the space: 320 with cells of 100
    // and a spacing of 10 gives 330 / 110 = 3. The 0.01 makes up for rounding, and there is at
    // least one column, however narrow the space.
    size_t columns = std::max(1, int((space.x + spacing.x + 0.01f) / std::max(cellSize.x + spacing.x, 1.f)));
    std::vector<Children> lines;
    for (size_t i = 0; i < children.size(); ++i) {
        if (i % columns == 0) lines.emplace_back();
        lines.back().push_back(children[i]);
    }
    return lines;
}

Vec2 LayoutGroup::sizeOf(const UiRect& child) const {
    Vec2 size = child.size();
    if (auto element = child.node()->get<LayoutElement>()) {
        if (element->size.x > 0) size.x = element->size.x;
        if (element->size.y > 0) size.y = element->size.y;
    }
    return size;
}

void LayoutGroup::arrange() {
    auto own = node()->get<UiRect>();
    if (!own) return;
    Children children;
    for (SceneNode* child : node()->children()) {
        auto element = child->get<LayoutElement>();
        // Children that are inactive, ignored or without a UiRect take no room and stay where they
        // are.
        if (auto rect = child->get<UiRect>(); rect && child->isActive() && !(element && element->ignore))
            children.push_back(rect);
    }
    auto [left, bottom, right, top] = padding;
    Vec2 outer(left + right, bottom + top);
    auto lines = this->lines(children, own->size() - outer);

    std::vector<Vec2> lineSizes;
    Vec2 all;
    for (auto& line : lines) {
        // Starts one spacing below 0, as each child adds one: widths of 50 and 30 with a spacing
        // of 10 give 90.
        Vec2 size(-spacing.x, 0);
        for (auto& child : line) {
            Vec2 one = sizeOf(*child);
            size = {size.x + one.x + spacing.x, std::max(size.y, one.y)};
        }
        lineSizes.push_back(size);
        all = {std::max(all.x, size.x), all.y + size.y + (lineSizes.size() > 1 ? spacing.y : 0)};
    }
    // Must come before `inside` is worked out, which needs the new size. The lines were already
    // split by the old one.
    if (fitSelf) own->setSize(all + outer);

    Rect inside(own->rect().min() + Vec2(left, bottom), own->size() - outer);
    // The upper edge of the block. With 200 inside and 80 of content, a share of 1 puts it at 200
    // and a share of 0 at 80, so the content ends at the bottom.
    float y = inside.y + (inside.height - all.y) * shareUp(align) + all.y;
    for (size_t i = 0; i < lines.size(); ++i) {
        float x = inside.x + (inside.width - lineSizes[i].x) * shareRight(align);
        for (auto& child : lines[i]) {
            Vec2 size = sizeOf(*child);
            if (size != child->size()) child->setSize(size);
            Vec2 corner(x, y - lineSizes[i].y + (lineSizes[i].y - size.y) * shareUp(align));
            // A node's position is that of its pivot: a corner at 10, a size of 100 and a pivot of
            // 0.5 give 60.
            Vec2 at = corner + size * child->pivot();
            Vec3 before = child->node()->localPosition();
            // Written only if it differs, so a settled layout changes nothing; z is left as it
            // was.
            if (before.xy() != at) child->node()->setLocalPosition({at.x, at.y, before.z});
            x += size.x + spacing.x;
        }
        y -= lineSizes[i].y + spacing.y;
    }
}

}
