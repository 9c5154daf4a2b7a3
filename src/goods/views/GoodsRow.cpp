/*
 * Builds the views of some goods and lays them out in two passes: first arrange() sets up and
 * measures each view, then all are placed about the middle. The whole node is scaled down at last
 * if the row is too long.
 */
#include "goods/views/GoodsRow.h"

#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(GoodsRow) {
    d.base<Scriptlet>();
    d.field("resourceViewFactoryMap", &GoodsRow::resourceViewFactoryMap);
    d.field("room", &GoodsRow::room);
    d.field("iconSize", &GoodsRow::iconSize);
    d.field("letterSize", &GoodsRow::letterSize);
    d.field("spacing", &GoodsRow::spacing);
    d.field("labelTemplate", &GoodsRow::labelTemplate);
}

float GoodsRow::show(const UDModifications& goods) {
    for (auto& view : shown_)
        if (view) destroyNow(view->node());
    shown_ = resourceViewFactoryMap->buildModificationView(goods, node());
    // Starts one spacing back so that the first view begins at 0. Widths 60 and 80 with spacing 16
    // give places 0 and 76 and a width of 156, so the views go to -78 and -2.
    float width = -spacing;
    std::vector<float> places;
    for (auto& one : shown_) {
        places.push_back(width + spacing);
        width = places.back() + arrange(*one.as<VexelUIResourceView>());
    }
    for (size_t i = 0; i < shown_.size(); ++i)
        shown_[i]->node()->setLocalPosition({places[i] - width / 2, 0, 0});
    // Only ever shrinks: 500 in a room of 250 gives 0.5. The lower bound of 1 keeps an empty row
    // from dividing by a width of zero or less.
    float scale = std::min(1.f, room / std::max(width, 1.f));
    node()->setLocalScale({scale, scale, 1});
    return width * scale;
}

// Picture and letters from the view's own place to the right. Gives their width.
float GoodsRow::arrange(VexelUIResourceView& view) const {
    view.node()->setActive(true);
    if (!labelTemplate.empty()) {
        view.useLabelTemplate = true;
        view.labelTemplate = labelTemplate;
        // Set again after the template changes, and before the text is measured below.
        view.setResourceCount(view.resourceCount());
    }
    float iconScale = iconSize / view.icon->get<UiRect>()->size().x;
    view.icon->setLocalPosition({iconSize / 2, 0, 0});
    view.icon->setLocalScale({iconScale, iconScale, 1});
    view.countText->size = letterSize;
    auto letters = view.countText->node()->get<UiRect>();
    bool isUnlimited = dynamic_cast<VexelUIInfiniteResourceView*>(&view); // its sign stands out
    // With the sizes 40 and 28 the letters begin at 45.6, or at 51.2 for an unlimited one.
    float begin = iconSize + letterSize * (isUnlimited ? 0.4f : 0.2f);
    letters->node()->setLocalPosition({begin + letters->size().x / 2, 0, 0});
    return begin + view.countText->textSize().x;
}

}
