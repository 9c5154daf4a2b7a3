// What an author wrote, each value with its place: nothing, a word, a list or a map. Whether a word is a number or a
// text is for the field that takes it to say.
#pragma once

namespace packer {

// A line of an authored file; line 0 means the file as a whole.
class Place {
public:
    Place() : Place("", 0) {}
    explicit Place(std::string_view file, int line = 0);

    const std::string& file() const { return *file_; }
    int line() const { return line_; }
    std::string toText() const { return line_ ? *file_ + ":" + std::to_string(line_) : *file_; }
    friend std::strong_ordering operator<=>(const Place& a, const Place& b) {
        auto files = *a.file_ <=> *b.file_;
        return files != 0 ? files : a.line_ <=> b.line_;
    }

private:
    const std::string* file_; // names are kept once and for good
    int line_;
};

class Source {
public:
    enum class Kind { Nothing, Word, List, Map };
    struct Entry;

    Kind kind = Kind::Nothing;
    std::string word = {};
    bool isQuoted = false;
    std::vector<Source> list = {};
    std::vector<Entry> map = {};
    Place place;

    explicit operator bool() const { return kind != Kind::Nothing; }
    const Source* find(std::string_view key) const;                // null when there is none
    const std::vector<Source>& listOf(std::string_view key) const; // these two are empty then
    std::string wordOf(std::string_view key) const;
    const char* kindName() const;
};

struct Source::Entry {
    std::string key;
    Place place;
    Source value;
};

}
