/*
 * Gives back only the part of a text that has appeared so far, and plays a clip at a limited rate
 * while writing goes on.
 */
#include "dialogue/spare/VexelUITypewriterEffect.h"

#include "dialogue/ui/text/StringExt.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(VexelUITypewriterEffect) {
    d.base<TypewriterEffect>();
    d.field("charactersPerSecond", &VexelUITypewriterEffect::charactersPerSecond);
    d.field("audioClip", &VexelUITypewriterEffect::audioClip);
}

std::string VexelUITypewriterEffect::compose(const std::string& text, int letters) const {
    std::string rest;
    return StringExt::richTextSubString(text, letters, rest);
}

void VexelUITypewriterEffect::onFrame() {
    TypewriterEffect::onFrame();
    if (!audioClip || !isWriting() || Time::unscaled() < nextClip_) return;
    // Counts from now, not from the last planned time, so a long frame isn't followed by a burst
    // of clips: one at 5.03 allows the next at 5.13.
    nextClip_ = Time::unscaled() + clipTime;
    if (auto source = node()->get<AudioSource>()) source->playOnce(audioClip);
}

}
