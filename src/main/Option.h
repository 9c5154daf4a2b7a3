// An option of the command line, and where its value goes:
//
//   Option::number("--seed", "N", "the same chance in every run", seed)
#pragma once

#include "core/game.h"
#include "engine/base/Text.h"

namespace game {

struct Option {
    std::string name, value; // without a value: a mere switch
    std::string help;
    std::function<const char*(const std::string& value)> read; // gives null, or what would have been right

    static Option flag(const std::string& name, const std::string& help, bool& place) {
        return {name, "", help, [&place](auto&) {
                    place = true;
                    return nullptr;
                }};
    }
    static Option text(const std::string& name, const std::string& value, const std::string& help,
                       std::string& place) {
        return {name, value, help, [&place](auto& text) {
                    place = text;
                    return text.empty() ? "a name" : nullptr;
                }};
    }
    template<class Number> static Option number(const std::string& name, const std::string& value,
                                                const std::string& help, Number& place) {
        return {name, value, help, [&place](auto& text) -> const char* {
                    place = Text::parse<Number>(text).value_or(0);
                    if (place > 0 && std::isfinite(double(place))) return nullptr;
                    return std::is_integral_v<Number> ? "a whole number above 0" : "a number above 0";
                }};
    }
};

}
