/*
 * Cuts the text to the letters written so far and repeats a clip while the writing goes on. The
 * clip needs an AudioSource on the same node; without one the text is written silently.
 */
#include "story/dialogue/ui/text/VexelUITypewriterEffect.h"

#include "engine/scene/Time.h"
#include "story/dialogue/ui/text/StringExt.h"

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
    // Unscaled time keeps the gap between clips at clipTime, whatever the speed of the game.
    if (!audioClip || !isWriting() || Time::unscaled() < nextClip_) return;
    nextClip_ = Time::unscaled() + clipTime;
    if (auto source = node()->get<AudioSource>()) source->playOnce(audioClip);
}

}
