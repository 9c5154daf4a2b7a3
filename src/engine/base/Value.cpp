/*
 * Compares boxed values and does the conversions behind to<T>(). These try the kinds a box can
 * hold in turn and end in refuse(), which throws BadValue, when none fits.
 */
#include "engine/base/Value.h"

#include "engine/base/Text.h"
#include "engine/base/TypeName.h"

namespace engine {

// The kinds must match first, so a whole 1 and a number 1.0 differ. References sit in a std::any
// too, so they are compared before the rule for other types, which are equal only within the same
// box.
bool operator==(const Value& a, const Value& b) {
    if (a.data_.index() != b.data_.index()) return false;
    if (auto* object = a.peek<Ref<Object>>())
        return b.peek<Ref<Object>>() && *object == *b.peek<Ref<Object>>();
    if (std::holds_alternative<std::any>(a.data_)) return &a == &b;
    return std::visit(
        [&](const auto& value) {
            using T = std::decay_t<decltype(value)>;
            if constexpr (std::same_as<T, std::any>)
                return false;
            else
                return value == std::get<T>(b.data_);
        },
        a.data_);
}

bool Value::toBool() const {
    if (auto* text = peek<std::string>()) {
        if (*text == "true" || *text == "True" || *text == "1") return true;
        if (*text == "false" || *text == "False" || *text == "0") return false;
        refuse(typeid(bool));
    }
    return is<bool>() ? as<bool>() : toNumber() != 0;
}

// Text is tried as a whole number first, since a double can't hold every integer above 2^53.
// Otherwise the fraction is cut off: 2.9 gives 2, "-2.9" gives -2.
int64_t Value::toWhole() const {
    if (is<int64_t>()) return as<int64_t>();
    if (is<bool>()) return as<bool>();
    if (auto* text = peek<std::string>())
        if (auto whole = Text::parse<int64_t>(*text)) return *whole;
    double number = std::trunc(toNumber());
    // Written as a negation so that NaN is refused as well.
    if (!(std::abs(number) < 0x1p63)) refuse(typeid(int64_t));
    return int64_t(number);
}

double Value::toNumber() const {
    if (is<double>()) return as<double>();
    if (is<int64_t>()) return double(as<int64_t>());
    if (is<bool>()) return as<bool>();
    if (auto* text = peek<std::string>())
        if (auto number = Text::parse<double>(*text)) return *number;
    refuse(typeid(double));
}

std::string Value::toText() const {
    if (auto* text = peek<std::string>()) return *text;
    if (is<bool>()) return as<bool>() ? "true" : "false";
    if (is<int64_t>()) return std::to_string(as<int64_t>());
    if (is<double>()) return Text::toText(as<double>());
    refuse(typeid(std::string));
}

void Value::refuse(const std::type_info& wanted) const {
    // In the order of the variant's kinds; the last stays empty because a std::any names its own
    // type.
    static constexpr const char* kinds[] = {"nothing", "a bool", "a whole number", "a number", "a text", ""};
    auto* any = std::get_if<std::any>(&data_);
    throw BadValue("wanted " + typeName(wanted) + ", got " +
                   (any ? typeName(any->type()) : kinds[data_.index()]));
}

}
