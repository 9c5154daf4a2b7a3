/*
 * Splits both paths at slashes of either kind and joins the leading parts that are equal.
 */
#include "core/spare/PathTools.h"

#include "engine/base/Text.h"

namespace game {

std::filesystem::path PathTools::longestCommonPrefix(std::string_view path1, std::string_view path2) {
    auto split = [](std::string_view path) { return Text::split(Text::replace(path, "\\", "/"), "/"); };
    std::filesystem::path prefix;
    auto first = split(path1), second = split(path2);
    // Whole parts are compared: "a/bc" and "a/bd" share only "a".
    for (size_t i = 0; i < std::min(first.size(), second.size()) && first[i] == second[i]; i++)
        prefix /= first[i];
    return prefix;
}

}
