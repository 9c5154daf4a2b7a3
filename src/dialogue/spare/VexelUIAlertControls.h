// A message on a panel with an animator.
#pragma once

#include "dialogue/spare/AnimatedControls.h"
#include "dialogue/ui/base/AbstractUIAlertControls.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// Joins the interface of an alert to an animated panel, which does the showing and hiding and
// knows whether it is visible.
class VexelUIAlertControls : public AbstractUIAlertControls, public AnimatedControls {
public:
    Ref<Label> line;
    Ref<Button> continueButton;

    // The class name is needed: a plain isVisible() would call this override again without end.
    bool isVisible() const override { return AnimatedControls::isVisible(); }
    void setActive(bool value) override { value ? showPanel() : hidePanel(); }
    void setMessage(const std::string& message, float duration) override;

    static void describe(Describe<VexelUIAlertControls>&);
};

}
