// A line on a panel with an animator, and the face of whoever says it.
#pragma once

#include "dialogue/spare/AnimatedControls.h"
#include "dialogue/ui/base/AbstractUISubtitleControls.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// Joins a subtitle to an animated panel. The label's text decides hasText, while isActive depends
// on the panel and its parents, so the two can differ. clearSubtitle empties only the label and
// its colouring and leaves the panel as it is.
class VexelUISubtitleControls : public AbstractUISubtitleControls, public AnimatedControls {
public:
    Ref<Label> line, portraitName;
    // setSubtitle destroys this node and puts a new one in its place, so other references to it
    // don't last.
    Ref<SceneNode> portraitImage; // its place; the speaker's portrait stands there
    Ref<Button> continueButton;
    bool alwaysVisible = false;

    VexelUISubtitleControls() { animationTransitions = {"", ""}; }

    bool isTypewriterEffectActive() const override;
    bool hasText() const override { return line && !line->text.empty(); }
    void setActive(bool value) override;
    void setSubtitle(const std::shared_ptr<Subtitle>& subtitle) override;
    void clearSubtitle() override { setFormattedText({}); }
    void hideContinueButton() override;
    void showContinueButton() override;
    void stopTypeWriterEffect() override;
    bool isActive() const override { return panel && panel->node()->isActiveInTree(); }

    static void describe(Describe<VexelUISubtitleControls>&);

private:
    void setFormattedText(const FormattedText& text);

    // Filled at the first text that reaches a label, and not changed afterwards.
    std::optional<Colour> originalColor_;
};

}
