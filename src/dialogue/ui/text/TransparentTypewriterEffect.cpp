/*
 * Puts the letters still to come behind the shown ones in a colour with alpha zero. Their tags are
 * taken out, since a colour tag among them could make them visible too early.
 */
#include "dialogue/ui/text/TransparentTypewriterEffect.h"

#include "dialogue/ui/text/StringExt.h"

namespace game {

DESCRIBE(TransparentTypewriterEffect) {
    d.base<TypewriterEffect>();
    d.field("charPerSecond", &TransparentTypewriterEffect::charPerSecond);
}

std::string TransparentTypewriterEffect::compose(const std::string& text, int letters) const {
    std::string rest, shown = StringExt::richTextSubString(text, letters, rest);
    return shown + "<color=#ffffff00>" + StringExt::withoutTags(rest) + "</color>";
}

}
