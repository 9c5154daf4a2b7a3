/*
 * Colours the text in two parts, those letters already typed and those to come, so that the whole
 * line takes up its room from the start.
 */
#include "dialogue/spare/ColorTypewriterEffect.h"

#include "dialogue/ui/text/StringExt.h"

namespace game {

DESCRIBE(ColorTypewriterEffect) {
    d.base<VexelUITypewriterEffect>();
    d.field("ShowTextColor", &ColorTypewriterEffect::showTextColor);
    d.field("HideTextColor", &ColorTypewriterEffect::hideTextColor);
}

std::string ColorTypewriterEffect::compose(const std::string& text, int letters) const {
    std::string rest, shown = StringExt::richTextSubString(text, letters, rest);
    // Tags are dropped from the rest, as a colour in there would make hidden letters visible too
    // early.
    return "<color=" + showTextColor + ">" + shown + "</color><color=" + hideTextColor + ">" +
           StringExt::withoutTags(rest) + "</color>";
}

}
