#include "engine/base/Text.h"

#include <gtest/gtest.h>

namespace engine {

TEST(Text, formatsPatterns) {
    using std::string;
    std::pair<string, string> cases[] = {
        {Text::format("{0} of {1:0.0}", 3, 7.25), "3 of 7.2"},
        {Text::format("{1}{0}{1}", "a", string("b")), "bab"},
        {Text::format("[{0,-3}][{0,3}][{0, 5:F1}][{1,3}]", 7, "Ж"), "[7  ][  7][  7.0][  Ж]"},
        {Text::format("{{{0}}} {1} {2}", 'x', true, 1.5f), "{x} True 1.5"},
        {Text::format("100% \\n", 1), "100% \\n"},
    };
    for (auto& [text, expected] : cases) EXPECT_EQ(text, expected);

    for (const char* faulty :
         {"{0", "{1}", "{-1}", "{}", "{a}", "{0,}", "{0,x}", "{0 }", "}", "{0} }", "{0,9999999}"}) {
        EXPECT_EQ(Text::format(faulty, 1), faulty);
    }
}

TEST(Text, writesNumbers) {
    struct {
        Text::Part number;
        const char *format, *text;
    } cases[] = {
        {0.125, "F2", "0.12"},
        {0.375, "F2", "0.38"},
        {2.5, "F0", "2"},
        {-0.001, "F2", "0.00"},
        {7, "F2", "7.00"},
        {1.5, "#.##", "1.5"},
        {0.5, "#.##", ".5"},
        {0, "#.##", ""},
        {-12.3456, "#.##", "-12.35"},
        {3, "0.00 $", "3.00 $"},
        {5, "00", "05"},
        {-5, "00", "-05"},
        {123, "00", "123"},
        {0.1, "0.0#", "0.1"},
        {9.99, "0.#", "10"},
        {255, "X2", "FF"},
        {10, "x4", "000a"},
        {9007199254740993, "0.0", "9007199254740993.0"},
        {0.1f, "", "0.1"},
        {100000.0, "", "100000"},
        {1e20, "", "1e+20"},
        {-0.25, "", "-0.25"},
        {1e300 * 1e300, "F2", "Infinity"},
        {std::numeric_limits<uint64_t>::max(), "", "18446744073709551615"},
    };
    for (auto& c : cases) EXPECT_EQ(Text::toText(c.number, c.format), c.text) << c.format;
}

TEST(Text, readsNumbers) {
    EXPECT_EQ(Text::parse<int>(" +42\n"), 42);
    EXPECT_EQ(Text::parse<double>("-1.5e3"), -1500);
    EXPECT_EQ(Text::parse<bool>("TRUE"), true);
    for (const char* text : {"", " ", "1,5", "1 2", "12a", "+-1", "0x10", "99999999999", "1.5"}) {
        EXPECT_FALSE(Text::parse<int>(text)) << text;
    }
    for (const char* text : {"nan", "inf", "1e999", "1.5f", "."})
        EXPECT_FALSE(Text::parse<float>(text)) << text;
    EXPECT_FALSE(Text::parse<bool>("1"));
}

TEST(Text, splitsJoinsAndReplaces) {
    EXPECT_EQ(Text::split("a,,b,", ","), (std::vector<std::string>{"a", "", "b", ""}));
    EXPECT_EQ(Text::split("", ","), std::vector<std::string>{""});
    EXPECT_EQ(Text::join({"", "a", "b"}, ", "), ", a, b");
    EXPECT_EQ(Text::replace("aaa", "aa", "b"), "ba");
    EXPECT_EQ(Text::replace("abc", "", "x"), "abc");
    EXPECT_EQ(Text::trim(" \t a b\r\n"), "a b");
    EXPECT_EQ(Text::trim("/a/", "/"), "a");
    EXPECT_EQ(Text::trim("  "), "");
}

TEST(Text, knowsLetters) {
    EXPECT_EQ(Text::upper("aZ0 àÿœß жёъ 😀"), "AZ0 ÀŸŒß ЖЁЪ 😀");
    EXPECT_EQ(Text::lower("AZ[ ÀŸŒ×÷ ЖЁЪ"), "az[ àÿœ×÷ жёъ");
    EXPECT_EQ(Text::letters("aé€😀"), U"aé€😀");
    EXPECT_EQ(Text::fromLetters(U"aé€😀"), "aé€😀");
    // cut off, stray, overlong, surrogate, too large
    EXPECT_EQ(Text::letters("\xe2\x82"), U"\ufffd\ufffd");
    EXPECT_EQ(Text::letters("\x80z"), U"\ufffdz");
    EXPECT_EQ(Text::letters("\xc0\xaf"), U"\ufffd\ufffd");
    EXPECT_EQ(Text::letters("\xed\xa0\x80"), U"\ufffd\ufffd\ufffd");
    EXPECT_EQ(Text::letters("\xf4\x90\x80\x80"), U"\ufffd\ufffd\ufffd\ufffd");
}

TEST(Text, tellsFileErrors) {
    EXPECT_EQ(Text::error(std::make_error_code(std::errc::no_space_on_device)), "Disk full");
    EXPECT_EQ(Text::error(std::make_error_code(std::errc::device_or_resource_busy)), "Sharing violation");
    EXPECT_EQ(Text::error(std::make_error_code(std::errc::permission_denied)), "Permission denied");
}

}
