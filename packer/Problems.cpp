#include "packer/Problems.h"

namespace packer {

void Problems::error(const Place& place, std::string_view text, std::string_view path) {
    add(errors_, place, text, path);
}

void Problems::warning(const Place& place, std::string_view text, std::string_view path) {
    add(warnings_, place, text, path);
}

void Problems::add(List& list, const Place& place, std::string_view text, std::string_view path) {
    std::string line(path);
    if (!line.empty()) line += ": ";
    std::lock_guard guard(mutex_);
    list.emplace(place, line.append(text));
}

std::vector<std::string> Problems::lines(const List& list) {
    std::vector<std::string> lines;
    for (auto& [place, text] : list) lines.push_back(place.toText() + ": " + text);
    return lines;
}

}
