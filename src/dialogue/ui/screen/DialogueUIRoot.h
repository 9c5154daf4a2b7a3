// The node that holds the whole screen. It is switched off only when all below it has disappeared.
#pragma once

#include "dialogue/ui/base/AbstractUIControls.h"
#include "engine/base/Event.h"
#include "engine/base/Steplet.h"

namespace game {

class DialogueUIRoot : public AbstractUIRoot {
public:
    Event<> uiShowing, uiHidden;

    DialogueUIRoot(Ref<SceneNode> uiRoot, bool deactivateWhenHidden)
        : uiRoot_(std::move(uiRoot)), deactivateWhenHidden_(deactivateWhenHidden) {}
    ~DialogueUIRoot() { hiding_.stop(); }

    bool isDisplayed() const { return uiRoot_ && uiRoot_->isActive(); }
    void show() override;
    void hide() override;

private:
    Steplet hideWhenStill();

    Ref<SceneNode> uiRoot_;
    bool deactivateWhenHidden_;
    Steplet hiding_;
};

}
