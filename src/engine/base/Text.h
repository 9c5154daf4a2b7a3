// Texts are UTF-8. Numbers always have a decimal point and no C locale; a half is rounded to the even digit.
#pragma once

namespace engine {

class Text {
public:
    // One value given to format().
    class Part {
    public:
        Part(bool b) : value_(b) {}
        template<std::signed_integral T> Part(T n) : value_(static_cast<int64_t>(n)) {}
        template<std::unsigned_integral T> Part(T n) : value_(static_cast<uint64_t>(n)) {}
        Part(float n) : value_(n) {}
        Part(double n) : value_(n) {}
        Part(char c) : value_(std::string(1, c)) {}
        template<std::convertible_to<std::string_view> T> Part(const T& text)
            : value_(std::string(std::string_view(text))) {}

        std::string toText(std::string_view format) const;

    private:
        std::variant<bool, int64_t, uint64_t, float, double, std::string> value_;
    };

    // "{0} of {1:0.0}": numbered parts, each with a format as in toText(). "{0,5}" fills up with blanks on
    // the left, "{0,-5}" on the right; "{{" and "}}" are braces. A faulty pattern comes back as it is.
    template<class... Args> static std::string format(std::string_view pattern, const Args&... args) {
        return formatParts(pattern, {Part(args)...});
    }
    static std::string formatParts(std::string_view pattern, const std::vector<Part>& parts);

    // Formats: "F2" two decimals; "X2" and "x2" at least two hexadecimal digits of a whole number; or a
    // picture: 0 is a digit, # one unless it's an outer zero, with a point and any text around ("0.00 $").
    // Without a format: as short as it can be read back; bools are "True" and "False".
    static std::string toText(const Part& part, std::string_view format = {}) { return part.toText(format); }

    // T: an integer, float, double or bool ("true" in any case). The whole text must be it; blanks around
    // don't matter.
    template<class T> static std::optional<T> parse(std::string_view text);

    // split() keeps empty pieces, replace() replaces everywhere.
    static std::vector<std::string> split(std::string_view text, std::string_view separator);
    static std::string join(const std::vector<std::string>& pieces, std::string_view separator);
    static std::string replace(std::string_view text, std::string_view from, std::string_view to);
    static std::string trim(std::string_view text, std::string_view characters = " \t\r\n\v\f");

    // Letters of western European languages and Cyrillic; all else stays.
    static std::string lower(std::string_view text);
    static std::string upper(std::string_view text);

    // Letters as numbers. What isn't UTF-8 becomes U+FFFD.
    static std::u32string letters(std::string_view text);
    static std::string fromLetters(std::u32string_view letters);

    static std::string error(const std::error_code&); // "Disk full" and "Sharing violation" for these two
};

}
