/*
 * Puts a line, its speaker's name and portrait on an animated panel. setSubtitle fills the label
 * first and then shows or hides the whole, depending on whether there is text. With alwaysVisible
 * the parts stay on, so an empty line shows only as an empty label.
 */
#include "dialogue/spare/VexelUISubtitleControls.h"

#include "dialogue/lines/ITypewriterEffect.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE(VexelUISubtitleControls) {
    d.base<AbstractUISubtitleControls>();
    describePanel(d);
    d.field("line", &VexelUISubtitleControls::line);
    d.field("portraitImage", &VexelUISubtitleControls::portraitImage);
    d.field("portraitName", &VexelUISubtitleControls::portraitName);
    d.field("continueButton", &VexelUISubtitleControls::continueButton);
    d.field("alwaysVisible", &VexelUISubtitleControls::alwaysVisible);
}

void VexelUISubtitleControls::setActive(bool value) {
    // With alwaysVisible even a false shows the panel.
    bool isShown = value || alwaysVisible;
    auto nodeOf = [](auto& part) { return part ? part->node() : Ref<SceneNode>(); };
    for (auto& control : {nodeOf(line), portraitImage, nodeOf(portraitName), nodeOf(continueButton)})
        if (control) control->setActive(isShown);
    isShown ? showPanel() : hidePanel();
}

void VexelUISubtitleControls::setSubtitle(const std::shared_ptr<Subtitle>& subtitle) {
    // Comes before the check for text, so an empty line also clears the label.
    setFormattedText(subtitle->formattedText);
    if (!subtitle->hasText()) return hide();
    if (auto face = subtitle->getSpeakerPortrait(); portraitImage && face) {
        // The parent has to be read before the old picture is destroyed.
        auto place = portraitImage->parent();
        destroyNow(portraitImage);
        // The copy takes over the field, so the next portrait replaces this one.
        portraitImage = instantiate(face, place);
    }
    if (portraitName && subtitle->speakerInfo) portraitName->text = subtitle->speakerInfo->name();
    show();
    // A line that is always visible isn't switched on anew for each subtitle, so its effect is
    // started by hand.
    if (auto effect = alwaysVisible && line ? line->node()->get<ITypewriterEffect>() : nullptr)
        effect->play();
}

void VexelUISubtitleControls::setFormattedText(const FormattedText& text) {
    if (!line) return;
    line->text = text.italic ? "<i>" + text.text + "</i>" : text.text;
    // Stored once, before the first change of colour; read later, it could be the colour of an
    // emphasis.
    if (!originalColor_) originalColor_ = line->colour;
    // The first emphasis colours the whole line; a line without one gets the original colour back.
    line->colour = text.emphases.empty() ? *originalColor_ : text.emphases[0].color;
}

void VexelUISubtitleControls::hideContinueButton() {
    if (continueButton) continueButton->node()->setActive(false);
}
void VexelUISubtitleControls::showContinueButton() {
    if (continueButton) continueButton->node()->setActive(true);
}

bool VexelUISubtitleControls::isTypewriterEffectActive() const {
    auto effect = line ? line->node()->get<ITypewriterEffect>() : nullptr;
    return effect && effect->isPlaying();
}

void VexelUISubtitleControls::stopTypeWriterEffect() {
    // The effect needs no check of its own here, because the condition has just found it on the
    // same node.
    if (isTypewriterEffectActive()) line->node()->get<ITypewriterEffect>()->stop();
}

}
