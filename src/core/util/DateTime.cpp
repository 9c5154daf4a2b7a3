/*
 * Writes and reads dates by a pattern. Both directions go through walk, which splits the pattern
 * into runs of field letters and other characters, so they agree on what a pattern means. Reading
 * eats the text from the front while it fits and checks the numbers at the end; the variant
 * without a pattern tidies the text and tries the usual patterns in turn.
 */
#include "core/util/DateTime.h"

#include "engine/base/Text.h"

namespace game {

using namespace std::chrono;

namespace {

// Calls forField(letter, length) for each field of a pattern and forOther(c) for each other character.
template<class ForField, class ForOther>
void walk(std::string_view pattern, const ForField& forField, const ForOther& forOther) {
    bool isLiteral = false;
    for (size_t i = 0; i < pattern.size();) {
        char c = pattern[i];
        // Apostrophes only switch the mode and are not passed on.
        if (c == '\'') {
            isLiteral = !isLiteral;
            i++;
        } else if (isLiteral || std::string_view("yMdHmsf").find(c) == std::string_view::npos) {
            forOther(c);
            i++;
        } else {
            // A run of one letter is one field: "yyyy" calls forField('y', 4).
            size_t end = std::min(pattern.find_first_not_of(c, i), pattern.size());
            forField(c, end - i);
            i = end;
        }
    }
}

}

std::string toText(DateTime date, std::string_view pattern) {
    // Rounds down, also before 1970, so the time of day is not negative: -1 ms is 23:59:59.999 of
    // 1969-12-31.
    auto day = floor<days>(date);
    year_month_day calendar(day);
    hh_mm_ss time(date - day);
    std::string text;
    auto write = [&](char field, size_t length) {
        int64_t number = field == 'y'   ? int(calendar.year())
                         : field == 'M' ? int(unsigned(calendar.month()))
                         : field == 'd' ? int(unsigned(calendar.day()))
                         : field == 'H' ? time.hours().count()
                         : field == 'm' ? time.minutes().count()
                         : field == 's' ? time.seconds().count()
                                        : time.subseconds().count();
        text += Text::toText(number, std::string(length, '0'));
    };
    walk(pattern, write, [&](char c) { text += c; });
    return text;
}

std::optional<DateTime> parseDateTime(std::string_view text, std::string_view pattern) {
    // Month and day start at 1, so that a pattern without them still names a day: "2024" by "yyyy"
    // is 2024-01-01. Other absent fields count as 0.
    std::map<char, int> fields = {{'M', 1}, {'d', 1}};
    bool fits = true;
    auto read = [&](char field, size_t length) {
        // Comes out shorter than length when the text ends early, which then counts as a misfit.
        auto digits = text.substr(0, length);
        fits = fits && digits.size() == length && digits.find_first_not_of("0123456789") == digits.npos;
        if (!fits) return;
        fields[field] = *Text::parse<int>(digits);
        text.remove_prefix(length);
    };
    auto skip = [&](char c) {
        fits = fits && text.starts_with(c);
        if (fits) text.remove_prefix(1);
    };
    walk(pattern, read, skip);
    auto calendar = year(fields['y']) / fields['M'] / fields['d'];
    bool isTime = fields['H'] < 24 && fields['m'] < 60 && fields['s'] < 60;
    // Must come before the conversion below, which needs a day that exists; 30 February ends here.
    if (!fits || !text.empty() || !calendar.ok() || !isTime) return {};
    return sys_days(calendar) + hours(fields['H']) + minutes(fields['m']) + seconds(fields['s']) +
           milliseconds(fields['f']);
}

std::optional<DateTime> parseDateTime(std::string_view source) {
    std::string text = Text::trim(source);
    // The Z is dropped without any shift of the time.
    if (text.ends_with('Z')) text.pop_back();
    // Index 10 is the place right after "yyyy-MM-dd".
    if (text.size() > 10 && text[10] == 'T') text[10] = ' ';
    for (auto pattern : {"yyyy-MM-dd HH:mm:ss", "yyyy-MM-dd HH:mm:ss.fff", "yyyy-MM-dd HH:mm", "yyyy-MM-dd"})
        if (auto date = parseDateTime(text, pattern)) return date;
    return {};
}

}
