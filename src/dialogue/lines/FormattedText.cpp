/*
 * Turns a raw text with bracket tags into what is shown, in one pass. TagReader::read copies plain
 * characters and hands each closed bracket to readTag, which gives its replacement, or nothing
 * when the bracket is ordinary text. Tags that say something about the whole line fill `result` on
 * the way. What a tag yields is appended without being read again, so brackets in a variable's
 * value stay as they are. Names made of other tags go through a reader of their own, whose
 * `result` is dropped.
 */
#include "dialogue/lines/FormattedText.h"

#include "core/i18n/LocalizationHelper.h"
#include "core/steplets/DateTimeProvider.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "engine/base/Text.h"

namespace game {

namespace {

// Behind the bracket that closes the one at `at`; 0 when none does.
size_t endOfTag(std::string_view text, size_t at) {
    // Counts nested brackets: from the start of "[var=[var=who]_age]" it passes the inner pair and
    // returns 19. Zero can mean "none", as a real end is at least 2.
    for (int depth = 0; at < text.size(); ++at) {
        if (text[at] == '[') ++depth;
        if (text[at] == ']' && --depth == 0) return at + 1;
    }
    return 0;
}

// "Date" is reserved: the tag shows today's day even if the story has a variable of that name.
std::string valueOf(const std::string& variable) {
    return variable == "Date" ? LocalizationHelper::getDay(DateTimeProvider::now())
                              : DialogueLua::getVariable(variable);
}

class TagReader {
public:
    // AllRich writes emphases into the text as tags, All turns them into one style for the whole
    // text, and Values knows [var=Name] alone.
    enum class Tags { All, AllRich, Values };

    explicit TagReader(Tags tags) : tags_(tags) {}

    std::string read(std::string_view raw) {
        std::string text;
        for (size_t at = 0; at < raw.size();) {
            if (raw[at] == '[') {
                size_t end = endOfTag(raw, at);
                // The length leaves out both brackets: for "[f]" at 0 the end is 3, which leaves
                // one character.
                if (auto result = end ? readTag(raw.substr(at + 1, end - at - 2)) : std::nullopt) {
                    text += *result;
                    at = end;
                    continue;
                }
            }
            // Of a bracket that is no tag only the "[" is copied, and reading goes on right behind
            // it, so tags inside still count: with a=5, "[x [var=a]]" becomes "[x 5]".
            text += raw[at] == '|' ? '\n' : raw[at];
            ++at;
        }
        return text;
    }

    FormattedText result;

private:
    // What takes its place; nothing when it is no tag.
    std::optional<std::string> readTag(std::string_view tag) {
        // Ignores the case of the text, so `start` has to be given in lower case; the rest keeps
        // its case, which matters for names.
        auto after = [&](std::string_view start) {
            bool isIt = Text::lower(tag.substr(0, start.size())) == start;
            return isIt ? std::optional(tag.substr(start.size())) : std::nullopt;
        };
        // Returns before the script tag is looked at, so texts from elsewhere never run code.
        if (tags_ == Tags::Values) {
            auto name = after("var=");
            return name ? std::optional(shown(valueOf(nameIn(*name)))) : std::nullopt;
        }
        if (auto code = after("lua("); code && code->ends_with(')'))
            return shown(run(code->substr(0, code->size() - 1)));
        // Must come before "var=", which would match it as well.
        if (auto name = after("var=?")) {
            result.variableInputPrompt = nameIn(*name);
            return "";
        }
        if (auto name = after("var=")) return shown(valueOf(nameIn(*name)));
        for (auto [start, pic] : {std::pair("pic=", &result.pic), std::pair("pica=", &result.picActor),
                                  std::pair("picc=", &result.picConversant)})
            if (auto number = after(start)) {
                *pic = numberIn(nameIn(*number));
                return "";
            }
        if (tag == "a") return result.italic = true, "";
        if (tag == "f") return result.forceMenu = true, "";
        if (auto number = after("position "); number && !number->empty()) {
            result.position =
                std::isdigit(static_cast<unsigned char>(number->front())) ? number->front() - '0' : 0;
            return "";
        }
        bool isEnd = tag.starts_with('/');
        if (isEnd) tag.remove_prefix(1);
        // The digit becomes an index from 0, so em1 to em4 use settings 0 to 3.
        if (tag.size() == 3 && tag.starts_with("em") && tag[2] >= '1' && tag[2] <= '4')
            return emphasis(size_t(tag[2] - '1'), isEnd);
        return {};
    }

    // A name may be made with other tags: [var=[var=who]_age].
    std::string nameIn(std::string_view text) const {
        // Inside a name AllRich becomes All, or an emphasis would write its markup into the name.
        // Values stays as it is, so a nested tag can't run code either.
        Tags tags = tags_ == Tags::Values ? Tags::Values : Tags::All;
        return Text::trim(text.find('[') == text.npos ? std::string(text) : TagReader(tags).read(text));
    }
    static int numberIn(const std::string& text) {
        auto number = Text::parse<int>(text);
        // What isn't a number is taken as the name of a variable: [pic=3] or [pic=mood].
        return number ? *number : DialogueLua::findVariable(text).asInt();
    }

    // Tags in it become values of the script.
    std::string run(std::string_view code) const {
        std::string script;
        for (size_t at = 0; at < code.size();) {
            // A tag becomes a lookup such as Variable["age"] instead of its value pasted in, so
            // quotes in a value don't break the script. The 6 characters left out are "[var=" and
            // the closing bracket. An unclosed tag is copied as it stands.
            size_t end = Text::lower(code.substr(at, 5)) == "[var=" ? endOfTag(code, at) : 0;
            if (!end) {
                script += code[at++];
                continue;
            }
            script += "Variable[\"" +
                      DialogueLua::stringToTableIndex(nameIn(code.substr(at + 5, end - at - 6))) + "\"]";
            at = end;
        }
        script = Text::trim(script);
        // A bare expression gets its "return" here: [lua(1+2)] runs "return 1+2".
        return Lua::run(script.starts_with("return") ? script : "return " + script).asString();
    }

    // A player may be called <b>.
    static std::string shown(const std::string& value) { return Text::replace(value, "<", "‹"); }

    std::string emphasis(size_t number, bool isEnd) {
        auto style = DialogueDatabaseController::instance()->masterDatabase()->emphasisSettings[number];
        if (style.isEmpty()) return "";
        if (tags_ != Tags::AllRich) {
            // The style covers the whole text wherever the tag stands; of several, the last one
            // counts.
            result.emphases = {{0, INT32_MAX, style.color, style.bold, style.italic, style.underline}};
            return "";
        }
        // Closes in the reverse order of the opening below, so that the tags nest properly.
        if (isEnd) return std::string("</color>") + (style.italic ? "</i>" : "") + (style.bold ? "</b>" : "");
        return std::string(style.bold ? "<b>" : "") + (style.italic ? "<i>" : "") +
               "<color=" + style.color.toText() + ">";
    }

    const Tags tags_;
};

}

FormattedText FormattedText::parse(const std::string& rawText, bool richTextEmphases) {
    TagReader reader(richTextEmphases ? TagReader::Tags::AllRich : TagReader::Tags::All);
    // Reading also fills the other members of `result`; the text is added to them afterwards.
    reader.result.text = reader.read(rawText);
    return reader.result;
}

std::string FormattedText::fillIn(const std::string& rawText) {
    return TagReader(TagReader::Tags::Values).read(rawText);
}

}
