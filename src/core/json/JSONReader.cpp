// Reads JSON texts in one pass. A text is never refused for what it leaves out; see JSONNode::Parse.
#include "core/json/JSONBody.h"

namespace game {

// Walks through the text with at_ and collects characters in token_ until a colon makes them a
// key, or a comma or closing bracket makes them a value. container_ is the innermost open object
// or array; open_ holds it and those around it. One reader serves one text, which has to outlive
// it.
class JSONReader {
public:
    explicit JSONReader(std::string_view text) : at_(text.data()), end_(at_ + text.size()) {}

    JSONNode read() {
        while (at_ != end_) readPart();
        if (isQuoting_) throw JSONError("JSON Parse: Quotation marks seems to be messed up.");
        return container_;
    }

private:
    void readPart() {
        const char* start = at_;
        switch (char c = *at_++) {
        case '{':
            return open(JSONClass());
        case '[':
            return open(JSONArray());
        case '}':
        case ']':
            return close();
        case ':':
            nameMember();
            return token_.clear();
        case ',':
            return endToken();
        case '"':
            return readQuoted();
        case '\\':
            return skipCharacter();
        case ' ':
        case '\t':
        case '\n':
        case '\r':
            return;
        case '/':
            if (at_ != end_ && *at_ == '*') return skipBlockComment();
            // Inside a plain token two slashes are text: a//b stays whole, while after a comma
            // they start a comment. A block comment can start anywhere outside quotes.
            if (at_ != end_ && *at_ == '/' && token_.empty()) return skipLineComment();
            token_ += c;
            return;
        default:
            at_ = std::find_if(at_, end_, [](char c) { return isSpecial[static_cast<unsigned char>(c)]; });
            token_.append(start, at_);
        }
    }

    void open(JSONNode container) {
        if (open_.size() == JSONNode::maxDepth) throw JSONError("JSON Parse: Too many open brackets");
        // The parent, open_ and container_ each get this node and must share its content, since
        // what is read later is added through container_ alone.
        attach(container);
        token_.clear();
        // {"a":[]} needs this: the quotes of the key would otherwise count as an empty value, and
        // the list would end with one empty text.
        hadQuotes_ = false;
        open_.push_back(container);
        container_ = std::move(container);
    }

    // Either bracket closes whatever was opened last.
    void close() {
        if (open_.empty()) throw JSONError("JSON Parse: Too many closing brackets");
        open_.pop_back();
        // The last value has no comma after it, so it is attached here, while container_ is still
        // the one being closed. For [1,2] that is the 2.
        endToken();
        if (!open_.empty()) container_ = open_.back();
    }

    void endToken() {
        if (!token_.empty() || hadQuotes_) attachScalar();
        token_.clear();
        hadQuotes_ = false;
    }

    void attachScalar() {
        // Values are stored as texts. An object leaves out a member whose text is null, with or
        // without quotes; an array keeps it as an element.
        if (container_.isArray() || (key_ && token_ != "null")) attach(JSONNode(token_));
    }

    // A value without a key of its own takes that of the member before it.
    void attach(JSONNode node) {
        if (auto* elements = container_.get<JSONElements>()) {
            elements->push_back(std::move(node));
        } else if (auto* members = container_.get<JSONMembers>(); members && key_) {
            // A repeated key replaces the value at its place: {"a":1,"b":2,"a":3} leaves a with 3.
            if (int place = members->find(*key_); place >= 0)
                members->value(place) = std::move(node);
            else
                members->add(key_, std::move(node));
        }
    }

    // Documents repeat their keys a lot, so those read lately are used again.
    void nameMember() {
        constexpr std::string_view white = " \t\n\v\f\r";
        size_t start = token_.find_first_not_of(white);
        // A blank name unsets the key, and attach then drops the object's values until the next
        // name.
        if (start == token_.npos) {
            key_ = nullptr;
            return;
        }
        auto name = std::string_view(token_).substr(start, token_.find_last_not_of(white) - start + 1);
        uint32_t hash = JSONKey::hashOf(name);
        // The hash picks one of 256 slots. Names that share a slot replace each other there, so
        // hash and text are compared before a key is used again.
        key_ = knownKeys_[hash % knownKeys_.size()];
        if (key_ && key_->hash == hash && key_->text == name) return;
        key_ = std::make_shared<JSONKey>(name, hash);
        knownKeys_[hash % knownKeys_.size()] = key_;
    }

    void readQuoted() {
        isQuoting_ = hadQuotes_ = true;
        while (at_ != end_) {
            const char* start = at_;
            // Raw line breaks end a run too; they are stepped over and don't get into the token.
            at_ = std::find_if(at_, end_,
                               [](char c) { return c == '"' || c == '\\' || c == '\n' || c == '\r'; });
            token_.append(start, at_);
            if (at_ == end_) return;
            char c = *at_++;
            if (c == '\\') readEscape();
            if (c == '"') {
                isQuoting_ = false;
                return;
            }
        }
    }

    void readEscape() {
        needCharacter();
        switch (char c = *at_++) {
        case 'b':
            token_ += '\b';
            break;
        case 'f':
            token_ += '\f';
            break;
        case 'n':
            token_ += '\n';
            break;
        case 'r':
            token_ += '\r';
            break;
        case 't':
            token_ += '\t';
            break;
        case 'u':
            readUnicode();
            break;
        default:
            token_ += c;
        }
    }

    void readUnicode() {
        auto unit = readHex();
        if (!unit) return;
        unsigned code = *unit;
        if (code >= 0xD800 && code < 0xE000) { // half a character: the other half must follow
            bool isFirst = code < 0xDC00 && end_ - at_ >= 6 && at_[0] == '\\' && at_[1] == 'u';
            const char* back = at_;
            auto second = isFirst ? (at_ += 2, readHex()) : std::nullopt;
            if (second && *second >= 0xDC00 && *second < 0xE000) {
                // D83D and DE00 give 0x10000 + (0x3D << 10) + 0x200 = 0x1F600.
                code = 0x10000 + ((code - 0xD800) << 10) + (*second - 0xDC00);
            } else {
                // No second half follows, so what was looked at is read again as ordinary text,
                // and the lone half becomes the replacement character U+FFFD.
                at_ = back;
                code = 0xFFFD;
            }
        }
        token_ += Text::fromLetters(std::u32string(1, code));
    }

    // Always four characters; nothing when they are no hexadecimal number.
    std::optional<unsigned> readHex() {
        const char* start = at_;
        for (int i = 0; i < 4; i++) skipCharacter();
        unsigned value = 0;
        auto [end, error] = std::from_chars(start, at_, value, 16);
        if (error != std::errc() || end != at_) return {};
        return value;
    }

    void skipLineComment() {
        while (at_ != end_ && *at_ != '\n' && *at_ != '\r')
            if (*at_++ == '\\') skipCharacter();
    }

    void skipBlockComment() {
        at_++;
        while (at_ != end_) {
            char c = *at_++;
            if (c == '\\') skipCharacter();
            bool isPair = at_ != end_ && ((c == '*' && *at_ == '/') || (c == '/' && *at_ == '*'));
            if (isPair) at_++;
            if (isPair && c == '*') return;
        }
    }

    void needCharacter() const {
        if (at_ == end_) throw JSONError("JSON Parse: The text ends inside an escape");
    }

    void skipCharacter() {
        needCharacter();
        // Bytes of the form 10xxxxxx continue a UTF-8 character: é, the bytes C3 A9, counts as
        // one.
        at_++;
        while (at_ != end_ && (*at_ & 0xC0) == 0x80) at_++;
    }

    // A character with a case of its own in readPart has to be here too, or a run of plain text
    // swallows it.
    static constexpr auto isSpecial = [] {
        std::array<bool, 256> special{};
        for (unsigned char c : std::string_view("{}[]:,\"\\ \t\n\r/")) special[c] = true;
        return special;
    }();

    // Has to stay above end_, whose initialiser reads it.
    const char* at_;
    const char* const end_;
    std::vector<JSONNode> open_;
    JSONNode container_; // gets what is read; stays the outermost one after its end
    std::string token_;
    bool isQuoting_ = false;
    bool hadQuotes_ = false; // an empty token is a value, too
    JSONKeyRef key_;
    std::array<JSONKeyRef, 256> knownKeys_;
};

JSONNode JSONNode::parse(std::string_view text) { return JSONReader(text).read(); }

}
