/*
 * Splits a version at its points and takes it whole or not at all: "1.10" gives {1, 10, -1, -1},
 * while "7" and "1.2.3.4.5" give nothing.
 */
#include "core/util/VersionNumbers.h"

#include "engine/base/Text.h"

namespace game {

std::optional<VersionNumbers> versionNumbers(const std::string& version) {
    VersionNumbers numbers{-1, -1, -1, -1};
    auto parts = Text::split(version, ".");
    if (parts.size() < 2 || parts.size() > numbers.size()) return {};
    for (size_t i = 0; i < parts.size(); ++i) {
        auto number = Text::parse<int>(parts[i]);
        if (!number || *number < 0) return {};
        numbers[i] = *number;
    }
    return numbers;
}

}
