// A lesson over the whole screen: all is dark but for a round window over one node after another, and a text says what it is.
// A tap on the complete button ends each step.
//
//   D::i<TutorialForSceneNode>()->show({.tutorialObject = button, .localization = "tr_tasks"});
#pragma once

#include "app/panel/UIPanelItemsController.h"
#include "core/i18n/UILocalize.h"
#include "engine/base/Curve.h"
#include "engine/ui/Button.h"
#include "lobby/scenarios/HintMask.h"
#include "ui/view/OnOffObjects.h"

namespace game {

struct TutorialParameters {
    Ref<SceneNode> tutorialObject = {}; // none: the middle of the screen
    Action<> callback = {};             // at the end of the step
    bool shouldHideTopPanel = true;
    std::set<std::string> exceptTopPanelItems = {}; // signs that stay
    std::string localization = {};                  // key of the text; none: the one before
    double delay = 0;                               // seconds before the window moves
};

class TutorialForSceneNode : public Scriptlet {
public:
    Ref<UILocalize> hint;
    Ref<Button> completeButton;
    Ref<SceneNode> spriteMask; // the window, one unit wide
    Ref<HintMask> darkness;    // around it
    OnOffObjects showObjects, localizationObjects;
    float forwardDuration = 0.6f, reverseDuration = 0.6f; // seconds
    float largeScale = 8000, smallScale = 450;            // of the window: all is seen; over a node
    Curve curveForward{{0, 0}, {1, 1}}, curveReverse{{0, 0}, {1, 1}};

    void show(TutorialParameters parameters); // after those that wait
    void hide();                              // at once, and nobody is called back
    void stopShowing();

    void onCreate() override;
    void onLateFrame() override;
    static void describe(Describe<TutorialForSceneNode>&);

private:
    void showNext();
    void moveWindow();
    void hideInternal(bool restorePanel);
    void scaleWindow(float scale, float seconds, const Curve& curve);

    bool isShowed_ = false;                // the window stands over a node, or is on its way
    std::deque<TutorialParameters> queue_; // the first one is shown
};

}
