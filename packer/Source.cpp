/*
 * Looks up fields in a tree of written values, and lets each value carry its place cheaply. A
 * Place only points to its file's name, which lies in a set shared by all threads; names are added
 * under a lock and never removed, so the pointers stay valid.
 */
#include "packer/Source.h"

namespace packer {

Place::Place(std::string_view file, int line) : line_(line) {
    static std::mutex mutex;
    static std::set<std::string, std::less<>> names;
    std::lock_guard guard(mutex);
    auto known = names.find(file);
    file_ = &*(known == names.end() ? names.emplace(file).first : known);
}

const Source* Source::find(std::string_view key) const {
    // Of several entries with the same key the first one counts.
    for (const Entry& entry : map)
        if (entry.key == key) return &entry.value;
    return nullptr;
}

const std::vector<Source>& Source::listOf(std::string_view key) const {
    static const std::vector<Source> none;
    auto* found = find(key);
    return found ? found->list : none;
}

std::string Source::wordOf(std::string_view key) const {
    auto* found = find(key);
    return found ? found->word : "";
}

const char* Source::kindName() const {
    // In the order of Kind, whose value is the index.
    static constexpr const char* names[] = {"nothing", "a single value", "a list", "a map"};
    return names[int(kind)];
}

}
