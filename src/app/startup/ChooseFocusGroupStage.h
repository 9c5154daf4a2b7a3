// Lets a tester choose the focus group of this start, in builds that are made for it.
#pragma once

#include "app/startup/LoadingStage.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"

namespace game {

class ChooseFocusGroupSceneView : public Scriptlet {
public:
    Ref<Label> currentFG;
    Ref<InputField> inputFG;
    Ref<Button> chooseButton;

    void init();
    bool isChosen() const { return isChosen_; }

    static void describe(Describe<ChooseFocusGroupSceneView>&);

private:
    void onChooseFocusGroup(); // what is no number keeps the present group

    bool isChosen_ = false;
};

class ChooseFocusGroupStage : public LoadingStage {
public:
    std::string chooseFocusGroupView = "Widgets/ChooseFocusGroup"; // only such a build loads it
    Ref<SceneNode> screen;                                         // for it

    void startStage() override;
    static void describe(Describe<ChooseFocusGroupStage>&);

private:
    Steplet choose();
};

}
