/*
 * Halts the start until a focus group is confirmed, in builds with isForceFocusGroup; elsewhere
 * the stage finishes at once. choose shows the view and looks at isChosen each frame, while the
 * button's handler writes the number into CustomBuildSettings and sets the flag. The view is
 * destroyed before stageFinished is raised.
 */
#include "app/startup/ChooseFocusGroupStage.h"

#include "core/settings/CustomBuildSettings.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(ChooseFocusGroupSceneView) {
    d.base<Scriptlet>();
    d.field("currentFG", &ChooseFocusGroupSceneView::currentFG);
    d.field("inputFG", &ChooseFocusGroupSceneView::inputFG);
    d.field("chooseButton", &ChooseFocusGroupSceneView::chooseButton);
}
DESCRIBE(ChooseFocusGroupStage) {
    d.base<LoadingStage>();
    d.field("chooseFocusGroupView", &ChooseFocusGroupStage::chooseFocusGroupView);
    d.field("screen", &ChooseFocusGroupStage::screen);
}

void ChooseFocusGroupSceneView::init() {
    auto build = CustomBuildSettings::instance();
    isChosen_ = false;
    // -1 stands for no forced group; the label then shows the default one.
    bool isForced = build->forcedFocusGroupId != -1;
    currentFG->text = Text::toText(isForced ? build->forcedFocusGroupId : build->defaultFocusGroupId);
    chooseButton->onClick.add({this, &ChooseFocusGroupSceneView::onChooseFocusGroup});
}

void ChooseFocusGroupSceneView::onChooseFocusGroup() {
    if (auto group = Text::parse<int>(inputFG->text()))
        CustomBuildSettings::instance()->forcedFocusGroupId = *group;
    // Set even when the text is no number, as choose would otherwise go on waiting.
    isChosen_ = true;
}

void ChooseFocusGroupStage::startStage() {
    if (!CustomBuildSettings::instance()->isForceFocusGroup) return stageFinished.raise();
    startSteplet(choose());
}

Steplet ChooseFocusGroupStage::choose() {
    auto view =
        instantiate(Assets::load<SceneNode>(chooseFocusGroupView), screen)->get<ChooseFocusGroupSceneView>();
    view->init();
    while (!view->isChosen()) co_yield nullptr;
    destroy(view->node());
    stageFinished.raise();
}

}
