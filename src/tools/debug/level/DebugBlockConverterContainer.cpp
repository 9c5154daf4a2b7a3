/*
 * Offers a menu of block views and replaces touched coloured blocks with the chosen one. show
 * builds the buttons, a click on one folds the panel and stores the view, and a little later the
 * positions of the current sector begin to report touches. Each valid touch becomes a "put"
 * command for ToolHand. Hiding the menu, which a change of the active scene also does, ends the
 * listening and forgets the view.
 */
#include "tools/debug/level/DebugBlockConverterContainer.h"

#include "core/steplets/StepletRunner.h"
#include "engine/base/Text.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "level/board/InGameGrid.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(DebugBlockConverterContainer) {
    using T = DebugBlockConverterContainer;
    d.base<DebugToolsList>();
    d.field("canvas", &T::canvas);
    d.field("rootPanelForBlocks", &T::rootPanelForBlocks);
    d.field("colapsablepanel", &T::colapsablepanel);
    d.field("buttonBlueprint", &T::buttonBlueprint);
    d.field("blocsToGenerate", &T::blocsToGenerate);
    d.field("blockViews", &T::blockViews);
    d.call("Show", &T::show);
    d.call("Hide", &T::hide);
    d.call("Сollapse", &T::collapse); // scenes write it with this letter
}

void DebugBlockConverterContainer::onStart() {
    listen(Scenes::activeChanged, {this, &DebugBlockConverterContainer::onActiveSceneChanged});
}
void DebugBlockConverterContainer::onDestroy() { hearTouches(false); }

void DebugBlockConverterContainer::show() {
    // Done before the check below, so that show also unfolds the panel of a menu that is already
    // open.
    if (colapsablepanel) colapsablepanel->setActive(true);
    if (canvas->isActive()) return;
    canvas->setActive(true);
    // Buttons are made anew from blocsToGenerate at each opening, so those of the last one have to
    // go first.
    for (auto* old : rootPanelForBlocks->children()) destroy(Ref<SceneNode>(old));
    for (auto& view : blocsToGenerate) {
        if (!buttonBlueprint) return;
        auto button = instantiate(buttonBlueprint, rootPanelForBlocks);
        button->setActive(true);
        if (auto label = button->inChildren<Label>()) label->text = view;
        button->get<Button>()->onClick.add(Action<>([self = Ref<DebugBlockConverterContainer>(this), view] {
            if (self) self->onGeneratorSelected(view);
        }));
    }
}

void DebugBlockConverterContainer::hide() {
    if (!canvas->isActive()) return;
    canvas->setActive(false);
    hearTouches(false);
    selectedView_.clear();
}

// The touch that has chosen it is none on the board.
void DebugBlockConverterContainer::onGeneratorSelected(const std::string& view) {
    // This toggles: the panel is open when one of its buttons is clicked, so it folds away and
    // leaves the board free to touch.
    collapse();
    selectedView_ = view;
    StepletRunner::immortalInstance()->delayedCall({this, &DebugBlockConverterContainer::listenToTouches}, 1);
}

void DebugBlockConverterContainer::collapse() {
    if (colapsablepanel && isActive()) colapsablepanel->setActive(!colapsablepanel->isActive());
}

void DebugBlockConverterContainer::hearTouches(bool on) {
    auto grid = InGameGrid::live();
    // Without a finished board there are no positions to visit, and the call does nothing.
    if (!grid || !grid->isBuildComplete()) return;
    for (auto& position : grid->currentSector().allCellPositionList()) {
        // Removed even when listening is switched on: choosing a second view would otherwise add
        // the handler again, and one touch would send two commands.
        position->onTouchUpEvent.remove({this, &DebugBlockConverterContainer::onTouchUp});
        if (on) position->onTouchUpEvent.add({this, &DebugBlockConverterContainer::onTouchUp});
    }
}

bool DebugBlockConverterContainer::validateCell(const Ref<CellPosition>& position) const {
    if (!position || !position->block()) return false;
    auto& model = *position->block()->blockModel;
    // Both must fit: the type has to be "colorBlock", and the view has to be listed in blockViews,
    // which scenes can set.
    return model.type == "colorBlock" && std::ranges::find(blockViews, model.view) != blockViews.end();
}

void DebugBlockConverterContainer::onTouchUp(const Ref<CellPosition>& position) {
    // The empty check also covers a menu hidden before the delayed call came: the positions then
    // still report touches, but no view is left to put. Indices are sent counting from 1, so
    // column 3, row 0 becomes "4,1".
    if (!selectedView_.empty() && validateCell(position))
        ToolHand::doActs(
            Text::format("put {0} {1},{2}", selectedView_, position->globalCol + 1, position->globalRow + 1));
}

}
