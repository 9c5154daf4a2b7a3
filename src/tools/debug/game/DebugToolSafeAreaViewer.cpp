/*
 * Lays a translucent image over the safe areas in the scene on one press and destroys those images
 * on the next. areas_ holds just the images added here, and whether it is empty decides which of
 * the two a press does.
 */
#include "tools/debug/game/DebugToolSafeAreaViewer.h"

#include "engine/scene/Scenes.h"
#include "tools/debug/ToolHand.h"
#include "ui/view/SafeArea.h"

namespace game {

DESCRIBE(DebugToolSafeAreaViewer) {
    d.base<BaseDebugComponent>();
    d.field("highlightColor", &DebugToolSafeAreaViewer::highlightColor);
    d.call("OnButtonClick", &DebugToolSafeAreaViewer::onButtonClick);
}

void DebugToolSafeAreaViewer::onButtonClick() {
    ToolHand::tell(*this, "OnButtonClick");
    areas_.empty() ? show() : hide();
}

void DebugToolSafeAreaViewer::show() {
    for (auto& area : Scenes::findAll<SafeArea>()) {
        if (area->node()->get<Graphic>()) continue; // a node has one at most
        auto tint = area->node()->add<Image>();
        // Buttons under the tint must go on working.
        tint->takesTouches = false;
        tint->colour = highlightColor;
        areas_.push_back(tint);
    }
}

void DebugToolSafeAreaViewer::hide() {
    // The list is emptied first, and a tint that is already gone is passed over.
    for (auto& tint : std::exchange(areas_, {}))
        if (tint) destroy(tint);
}

}
