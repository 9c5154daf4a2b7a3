// A message on a panel, which fades out by itself.
#pragma once

#include "dialogue/ui/base/AbstractUIAlertControls.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// One message with its state. The panel and the label may each be absent; the state is kept all
// the same.
class AlertControls : public AbstractUIAlertControls {
public:
    Ref<SceneNode> panel;
    Ref<Label> line;
    Ref<Button> continueButton;
    float fadeOutDuration = 1; // seconds

    // Already false while fading, so a message on its way out no longer keeps the screen's root
    // shown.
    bool isVisible() const override { return state_ == AlertState::Showing; }
    void setActive(bool value) override;
    void setMessage(const std::string& message, float duration) override;
    Steplet fadeOut(Action<> fadedOutHandler = {});

    static void describe(Describe<AlertControls>&);

private:
    enum class AlertState { Hidden, Showing, Fading };

    void fade(float alpha, float seconds);

    // Set by setMessage, fadeOut and setActive(false).
    AlertState state_ = AlertState::Hidden;
};

}
