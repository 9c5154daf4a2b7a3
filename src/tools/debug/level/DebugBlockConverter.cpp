/*
 * Builds a grid of buttons, one for each allowed view, and turns touched blocks into the view that
 * was picked. A pick is kept in activeView_ and stays for any number of touches. The change itself
 * is not made here: a touch that passes validateCell is sent to ToolHand as a "put" command.
 */
#include "tools/debug/level/DebugBlockConverter.h"

#include "core/log/DebugConsole.h"
#include "engine/base/Text.h"
#include "engine/ui/Image.h"
#include "presentation/looks/ElementLooks.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(DebugBlockConverter) {
    using T = DebugBlockConverter;
    d.base<DebugInGameDependedTool>();
    d.field("allowedViews", &T::allowedViews);
    d.field("buttonTemplate", &T::buttonTemplate);
    d.field("buttonsContent", &T::buttonsContent);
    d.field("row", &T::row);
}

// As many to a row as there are rows.
void DebugBlockConverter::init() {
    DebugInGameDependedTool::init();
    // The square root rounded up: 10 views give 4 columns, so new rows start at 0, 4 and 8 and the
    // last holds two. With no views this is 0, but then the loop below never runs and nothing is
    // divided by it.
    int columns = int(std::ceil(std::sqrt(double(allowedViews.size()))));
    Ref<SceneNode> line;
    for (int i = 0; i < int(allowedViews.size()); i++) {
        const std::string& view = allowedViews[size_t(i)];
        if (!row) {
            DebugConsole::log("DebugBlockConverter instantiate of null");
            continue;
        }
        if (i % columns == 0) {
            line = instantiate(row, buttonsContent);
            line->setActive(true);
        }
        auto button = instantiate(buttonTemplate->node(), line)->get<Button>();
        button->node()->name = view;
        button->node()->setActive(true);
        // The button may outlive this tool, so the handler checks its reference before using it.
        button->onClick.add(Action<>([self = Ref<DebugBlockConverter>(this), view, button] {
            if (self) self->selectView(view, button);
        }));
        auto pictures = button->node()->allInChildren<Image>(Inactive::Include); // behind the button's own
        auto* look = ElementLooks::instance()->find(view);
        if (!pictures.empty() && look) pictures.back()->sprite = look->icon(1);
        allButtons_.push_back(button);
    }
}

void DebugBlockConverter::onClickActivateButtonInternal() {
    DebugInGameDependedTool::onClickActivateButtonInternal();
    // Must come after the base class call, which changes what isActivated returns.
    buttonsContent->setActive(isActivated());
}

void DebugBlockConverter::selectView(const std::string& view, const Ref<Button>& button) {
    activeView_ = view;
    // All buttons are gone through, so that the one picked before loses its mark.
    for (auto& one : allButtons_) tint(*one, one == button);
}

bool DebugBlockConverter::validateCell(const Ref<CellPosition>& position) {
    return position && position->block() && position->block()->blockModel->isBasicColored();
}

void DebugBlockConverter::onTouchUp(const Ref<CellPosition>& position) {
    // Board indices start at 0 and the command counts from 1: column 0, row 4 becomes "1,5".
    // Before a first pick touches do nothing.
    if (!activeView_.empty() && validateCell(position))
        ToolHand::doActs(
            Text::format("put {0} {1},{2}", activeView_, position->globalCol + 1, position->globalRow + 1));
}

}
