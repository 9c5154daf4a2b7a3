/*
 * Turns a tree of nodes into JSON text in two forms: write packs it together, writeLines gives
 * each member and element a line of its own. Both append to one string and call themselves for
 * what is nested, and both leave the escaping to writeEscaped. The two toString methods pick the
 * form and turn a missing node at the top into an empty text.
 */
#include "core/json/JSONBody.h"

namespace game {

namespace {

// The letter that goes after the backslash, or 0 for a character that stays as it is. writeEscaped
// also uses it as the test of its search, where 0 means no.
char escapeOf(char c) {
    switch (c) {
    case '\b':
        return 'b';
    case '\t':
        return 't';
    case '\n':
        return 'n';
    case '\f':
        return 'f';
    case '\r':
        return 'r';
    case '"':
    case '\\':
        return c;
    default:
        return 0;
    }
}

void writeEscaped(std::string& out, std::string_view text) {
    while (!text.empty()) {
        // For a"b the run is one character long: a is copied, then \" is added, and the loop goes
        // on with b.
        size_t plain = std::find_if(text.begin(), text.end(), escapeOf) - text.begin();
        out.append(text, 0, plain);
        if (plain == text.size()) return;
        out += {'\\', escapeOf(text[plain])};
        text.remove_prefix(plain + 1);
    }
}

void writeQuoted(std::string& out, std::string_view text) {
    out += '"';
    writeEscaped(out, text);
    out += '"';
}

}

class JSONWriter {
public:
    static void write(std::string& out, const JSONNode& node) {
        const char* separator = "";
        if (auto* text = node.get<std::string>()) {
            node.quote() ? writeQuoted(out, *text) : writeEscaped(out, *text);
        } else if (auto* members = node.get<JSONMembers>()) {
            out += '{';
            for (auto& member : members->list()) {
                // Empty before the first member, so commas stand between members only.
                out += separator;
                separator = ", ";
                writeQuoted(out, member.key->text);
                out += ':';
                write(out, member.value);
            }
            out += '}';
        } else if (auto* elements = node.get<JSONElements>()) {
            out += "[ ";
            for (auto& element : *elements) {
                out += separator;
                separator = ", ";
                write(out, element);
            }
            out += " ]";
        } else {
            out += "null";
        }
    }

    // `line` starts every new line.
    static void writeLines(std::string& out, const JSONNode& node, const std::string& line) {
        const char* separator = "";
        if (auto* text = node.get<std::string>()) {
            // Unlike write, this quotes a text whatever quote() says.
            writeQuoted(out, *text);
        } else if (auto* members = node.get<JSONMembers>()) {
            out += '{';
            for (auto& member : members->list()) {
                // With an empty prefix, line is "\n" at the top and grows by three spaces a level,
                // so members at the second level stand six spaces in.
                out += separator + line + "   ";
                separator = ", ";
                writeQuoted(out, member.key->text);
                out += " : ";
                writeLines(out, member.value, line + "   ");
            }
            out += line + "}";
        } else if (auto* elements = node.get<JSONElements>()) {
            out += "[ ";
            for (auto& element : *elements) {
                out += separator + line + "   ";
                separator = ", ";
                writeLines(out, element, line + "   ");
            }
            out += line + "]";
        } else {
            out += "null";
        }
    }
};

std::string JSONNode::toString() const {
    std::string out;
    // A text on its own comes without quotes, though escaped; inside a container quote() decides.
    if (auto* text = get<std::string>())
        writeEscaped(out, *text);
    else if (!isMissing())
        JSONWriter::write(out, *this);
    return out;
}

std::string JSONNode::toString(std::string_view prefix) const {
    std::string out;
    if (!isMissing()) JSONWriter::writeLines(out, *this, "\n" + std::string(prefix));
    return out;
}

}
