/*
 * Fills the values of Lua variables into a raw line and turns "|" into line breaks.
 */
#include "story/dialogue/lines/FormattedText.h"

#include "engine/base/Text.h"
#include "story/dialogue/DialogueLua.h"

namespace game {

FormattedText FormattedText::parse(const std::string& rawText) {
    constexpr std::string_view tag = "[var=";
    std::string text;
    size_t done = 0;
    // A tag without its closing "]" ends the loop and stays in the text as written.
    for (size_t start, end; (start = rawText.find(tag, done)) != rawText.npos &&
                            (end = rawText.find(']', start)) != rawText.npos;
         done = end + 1) {
        size_t name = start + tag.size();
        text += rawText.substr(done, start - done) +
                DialogueLua::getVariable(Text::trim(rawText.substr(name, end - name)));
    }
    // Replacing comes last, so a "|" in a variable's value becomes a line break too.
    return {Text::replace(text + rawText.substr(done), "|", "\n")};
}

}
