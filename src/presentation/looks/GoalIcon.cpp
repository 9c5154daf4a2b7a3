#include "presentation/looks/GoalIcon.h"

#include "engine/draw/Brush.h"
#include "models/elements/BlockKinds.h"
#include "models/elements/InGameModelsCollection.h"
#include "presentation/looks/ElementLooks.h"

namespace game {

DESCRIBE(GoalIcon) {
    d.base<Image>();
    d.field("looks", &GoalIcon::looks);
}

namespace {

// Where any colour counts, the goal names only the first.
std::vector<std::string> allOf(const std::vector<std::string>& views) {
    auto model = views.size() == 1 ? InGameModelsCollection::instance().getModel(views[0]) : nullptr;
    auto arising = std::dynamic_pointer_cast<const ArisingBlockModel>(model);
    return arising ? arising->getPossibleGeneratedBlocks() : views;
}

}

void GoalIcon::show(const std::vector<std::string>& views) {
    constexpr size_t most = 4;
    sprites_.clear();
    for (auto& view : allOf(views)) {
        auto model = InGameModelsCollection::instance().getModel(view);
        auto look = ElementLooks::instance()->find(view);
        auto icon = look ? look->icon(model ? model->lifeCount : 1) : nullptr;
        if (icon && sprites_.size() < most && !std::ranges::count(sprites_, icon)) sprites_.push_back(icon);
    }
    sprite = sprites_.empty() ? nullptr : sprites_[0];
}

// Each has its corner; two stand in opposite ones, a third fills the gap above.
void GoalIcon::paint(Brush& brush, const Colour& shown) {
    if (sprites_.size() < 2) return Image::paint(brush, shown);
    constexpr float share = 0.56f; // of the whole width, so that they overlap a little
    constexpr Vec2 corners[]{{0, 1}, {1, 0}, {1, 1}, {0, 0}};
    Rect area = rect();
    Vec2 size = area.size() * share;
    for (size_t i = 0; i < sprites_.size(); ++i) {
        Vec2 corner = area.min() + (area.size() - size) * corners[i];
        brush.draw(*sprites_[i]->texture, sprites_[i]->rect, node()->world(),
                   {corner.x, corner.y, size.x, size.y}, shown);
    }
}

}
