// The first choice of a look: an arrow over each look until one is touched, then one over the button that accepts it.
#pragma once

#include "engine/ui/Button.h"
#include "lobby/select/OptionView.h"

namespace game {

class ImageSelectTutorial : public Scriptlet {
public:
    Ref<SceneNode> arrow;          // copied
    Ref<SceneNode> blob;           // says what to do
    float arrowAppearPause = 0.1f; // seconds between two arrows

    void showTutorial(Ref<Button> acceptButton, std::vector<Ref<OptionView>> options);
    void onOptionTouched(); // the one that is chosen already will do, too
    void onAcceptClicked();

    static void describe(Describe<ImageSelectTutorial>&);

private:
    Steplet showArrows();
    Ref<SceneNode> createArrow(const Ref<SceneNode>& target, float raise);

    Ref<Button> acceptButton_;
    std::vector<Ref<OptionView>> options_;
    std::vector<Ref<SceneNode>> arrows_;
    bool isWaiting_ = false; // for the first choice
};

}
