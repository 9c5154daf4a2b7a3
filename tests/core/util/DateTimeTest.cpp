/*
 * Reads dates from text and writes them back by pattern. The free form trims blanks, takes a T or
 * a blank before the time, and fills in a missing time with zeros; impossible dates such as
 * February 29 of 2023 give nothing.
 */
#include "core/util/DateTime.h"

#include <gtest/gtest.h>

namespace game {

TEST(DateTime, readsTheUsualForms) {
    std::pair<const char*, const char*> cases[] = {
        {"2024-02-29 12:30:05", "2024-02-29 12:30:05.000"},
        {" 2024-02-29T12:30:05.250Z ", "2024-02-29 12:30:05.250"},
        {"1969-12-31 23:59", "1969-12-31 23:59:00.000"},
        {"2037-01-01", "2037-01-01 00:00:00.000"},
        {"2023-02-29", "none"},
        {"2024-01-01 24:00:00", "none"},
        {"2024-1-1", "none"},
        {"soon", "none"},
    };
    for (auto& [text, result] : cases) {
        auto date = parseDateTime(text);
        EXPECT_EQ(date ? toText(*date, "yyyy-MM-dd HH:mm:ss.fff") : "none", result) << text;
    }
}

TEST(DateTime, patternsAreExact) {
    const char* pattern = "yyyy-MM-dd'T'HH:mm:ss.fff'Z'";
    EXPECT_EQ(toText(*parseDateTime("2024-03-01T18:00:00.000Z", pattern), pattern),
              "2024-03-01T18:00:00.000Z");
    // With a pattern even one trailing blank is refused, and the quoted T must be there.
    EXPECT_FALSE(parseDateTime("2024-03-01T18:00:00.000Z ", pattern));
    EXPECT_FALSE(parseDateTime("2024-03-01 18:00:00.000Z", pattern));
}

}
