/*
 * Reads settings from an authored map by key, with a fallback for what is absent. The constructor
 * reports unknown keys, and each getter reports a value of the wrong form through Work and still
 * returns something usable.
 */
#include "packer/Form.h"

#include "engine/base/Text.h"

namespace packer {

using engine::Text;
using Kind = Source::Kind;

Form::Form(Work& work, const Source& map, const std::set<std::string>& known) : work_(work), map_(map) {
    if (map && map.kind != Kind::Map)
        work.error(map.place, "wanted a map, got " + std::string(map.kindName()));
    // A source that isn't a map has no entries, so nothing more is reported here.
    for (auto& [key, place, value] : map.map)
        if (!known.contains(key))
            work.error(place,
                       "unknown: " + key + "; here stand " + Text::join({known.begin(), known.end()}, ", "));
}

void Form::refuse(const Source& source, std::string_view key, const std::string& wanted) const {
    work_.error(source.place, std::string(key) + ": wanted " + wanted);
}

const std::vector<Source>& Form::list(std::string_view key) const {
    static const std::vector<Source> none;
    auto* source = find(key);
    if (!source || !*source) return none;
    // After the report the source's own list is still returned.
    if (source->kind != Kind::List) refuse(*source, key, "a list");
    return source->list;
}

std::string Form::text(std::string_view key) const {
    auto* source = find(key);
    if (!source) return "";
    if (source->kind != Kind::Word) refuse(*source, key, "a text");
    return source->word;
}

bool Form::flag(std::string_view key) const {
    auto* source = find(key);
    if (!source) return false;
    if (source->word != "true" && source->word != "false") refuse(*source, key, "true or false");
    // Anything but true counts as false, also after a report.
    return source->word == "true";
}

double Form::number(std::string_view key, double otherwise) const {
    auto* source = find(key);
    if (!source) return otherwise;
    auto number = Text::parse<double>(source->word);
    if (!number) refuse(*source, key, "a number");
    return number.value_or(otherwise);
}

std::vector<double> Form::numbers(std::string_view key, std::vector<double> otherwise) const {
    auto* source = find(key);
    if (!source) return otherwise;
    std::vector<double> numbers;
    for (const Source& element : source->list)
        if (auto number = Text::parse<double>(element.word)) numbers.push_back(*number);
    // The fallback sets the length: with {1, 1}, [2, 3] is taken, but [2] is refused. In [2, x]
    // one number is read from two elements, so that is refused too.
    if (numbers.size() == source->list.size() && numbers.size() == otherwise.size()) return numbers;
    refuse(*source, key, std::to_string(otherwise.size()) + " numbers in brackets");
    return otherwise;
}

// An absent or unknown word gives 0, so the first of `words` acts as the default and their order
// matters to callers.
size_t Form::choice(std::string_view key, const std::vector<std::string>& words) const {
    auto* source = find(key);
    if (!source) return 0;
    auto found = std::find(words.begin(), words.end(), source->word);
    if (found != words.end()) return size_t(found - words.begin());
    refuse(*source, key, "one of " + Text::join(words, ", "));
    return 0;
}

}
