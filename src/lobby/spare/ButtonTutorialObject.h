// A plain button that a lesson can show.
#pragma once

#include "lobby/spare/ITutorialObject.h"

namespace game {

// Answers what a lesson asks from its own node and from two buttons that are set as fields. The
// pointer aims at the main button's node, or at nothing while no button is set.
class ButtonTutorialObject : public Scriptlet, public virtual ITutorialObject {
public:
    Ref<SceneNode> sceneNode() const override { return node(); }
    Ref<Button> button() const override { return button_; }
    Ref<Button> closeButton() const override { return closeButton_; }
    Ref<SceneNode> pointerTransform() const override { return button_ ? button_->node() : nullptr; }

    static void describe(Describe<ButtonTutorialObject>&);

private:
    Ref<Button> button_, closeButton_;
};

}
