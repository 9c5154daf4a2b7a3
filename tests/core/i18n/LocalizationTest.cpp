/*
 * Checks the lookup of texts by key and language, from loading tables to labels, plural forms and
 * spans of time. Tables are made from literals and loaded into Localization, whose state is shared
 * by the whole program and is therefore reset before each test. Language changes then show in
 * lookups and in labels with a UILocalize. English serves where a language or a cell is missing.
 */
#include "core/i18n/Localization.h"
#include "core/i18n/LocalizationHelper.h"
#include "core/i18n/UILocalize.h"
#include "core/steplets/TimeSpanUtil.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

// Hands the text to the asset as if its bytes had just been loaded, so no file is needed.
Ref<FileAsset> table(std::string_view text) {
    auto* asset = new FileAsset;
    asset->onBytes({text.begin(), text.end()});
    return asset;
}

class Texts : public testing::Test {
protected:
    Texts() { Localization::reset(); }
    TestGame engine;
};

TEST_F(Texts, followTheLanguage) {
    // Packs the awkward cases of the format into one table: both kinds of line ends, a comma,
    // doubled quotes and a line break inside quotes, an empty cell, a row that is too short and a
    // row without a key.
    ASSERT_TRUE(Localization::loadCSV(table("KEY,English,Russian\r\n"
                                            "hello,Hello,\"Привет, мир\"\r\n"
                                            "only,Only here,\r\n"
                                            "quote,\"a \"\"b\"\"\nc\",x\\ny\r\n"
                                            "short,One\n"
                                            ",nobody,x\n"),
                                      false));
    auto label = SceneNode::create("label");
    label->add<Label>()->text = "hello";
    // Takes the text the label has at that time, "hello", as the key to look up.
    label->add<UILocalize>();
    engine.frames(1);
    EXPECT_EQ(label->get<Label>()->text, "Hello");

    Localization::setLanguage("Russian");
    // No frame has run since the change, so the label must have been told directly.
    EXPECT_EQ(label->get<Label>()->text, "Привет, мир");
    // The Russian cell is empty here and absent for "short"; both fall back to English.
    EXPECT_EQ(Localization::get("only"), "Only here");
    EXPECT_EQ(Localization::get("short"), "One");
    // The cell holds a backslash and an n, which become a line break.
    EXPECT_EQ(Localization::get("quote"), "x\ny");
    EXPECT_EQ(Localization::get("unknown"), "unknown");
    EXPECT_FALSE(Localization::exists("unknown"));
    Localization::setLanguage("English");
    EXPECT_EQ(Localization::get("quote"), "a \"b\"\nc");
    // A language that the table lacks is ignored, and English stays.
    Localization::setLanguage("Klingon");
    EXPECT_EQ(Localization::language(), "English");
    Localization::replaceKey("only", "Instead");
    EXPECT_EQ(Localization::get("only"), "Instead");
}

TEST_F(Texts, haveAFormForEachAmount) {
    Localization::loadCSV(table("KEY,English,Russian\nmoves,move;moves,ход;хода;ходов\ngold,gold,золота\n"),
                          false);
    // English takes the first form for 1 alone, so 21 gets the second, unlike in Russian below.
    for (auto& [amount, form] : std::map<int, const char*>{{1, "move"}, {0, "moves"}, {21, "moves"}})
        EXPECT_EQ(Localization::get("moves", amount), form) << amount;
    Localization::setLanguage("Russian");
    // The last digit decides: 1 takes the first form, 2 to 4 the second, the rest the third. 11 to
    // 14 are exceptions and take the third, which also holds for 112, as it ends in 12.
    for (auto& [amount, form] : std::map<int, const char*>{{0, "ходов"},
                                                           {1, "ход"},
                                                           {4, "хода"},
                                                           {5, "ходов"},
                                                           {11, "ходов"},
                                                           {14, "ходов"},
                                                           {21, "ход"},
                                                           {24, "хода"},
                                                           {112, "ходов"}})
        EXPECT_EQ(Localization::get("moves", amount), form) << amount;
    // A cell without semicolons has one form, used whatever the amount.
    EXPECT_EQ(Localization::get("gold", 2), "золота");
}

TEST_F(Texts, beginInTheLanguageOfTheDeviceAndKeepThatOfThePlayer) {
    auto start = [](Language device) {
        Localization::reset();
        Device::facts().language = device;
        Localization::loadCSV(table("KEY,English,Russian\na,b,c\n"), false);
        return Localization::language();
    };
    EXPECT_EQ(start(Language::Russian), "Russian");
    // The table has no French, so English is taken.
    EXPECT_EQ(start(Language::French), "English");
    Localization::setLanguage("Russian");
    // The language the player chose outlasts the reset and goes before that of the device.
    EXPECT_EQ(start(Language::English), "Russian");
}

TEST_F(Texts, mergeAnotherTable) {
    Localization::loadCSV(table("KEY,English,French\na,A,Á\nb,B,\n"), false);
    // Columns are matched by name, not by place: English is second here but first in the other
    // table. German is new, and the English text of "b" is replaced.
    Localization::loadCSV(table("KEY,German,English\nb,Be,Bee\ntip1,x,One\ntip2,x,Two\n"), true);
    EXPECT_EQ(Localization::get("b"), "Bee");
    int warnings = 0;
    Action<std::string, std::string, Log::Level> listener = [&](const std::string&, const std::string&,
                                                                Log::Level) { ++warnings; };
    Log::received.add(listener);
    // The variations are numbered keys, tip1 and tip2. Finding their end means missing tip3, which
    // mustn't be logged as a missing text.
    EXPECT_EQ(LocalizationHelper::getVariations("Tip"), (std::vector<std::string>{"One", "Two"}));
    Log::received.remove(listener);
    EXPECT_EQ(warnings, 0) << "a third one isn't missing";
    Localization::setLanguage("German");
    // "a" came with the first table, which has no German, so the English text is used.
    EXPECT_EQ(Localization::get("a"), "A");
    EXPECT_EQ(Localization::get("b"), "Be");
    EXPECT_FALSE(Localization::loadCSV(table("no table"), true));
    EXPECT_EQ(LocalizationHelper::getLanguage("french"), "French");
    EXPECT_EQ(LocalizationHelper::getLanguage("xx"), "English");
}

TEST_F(Texts, tellSpansOfTime) {
    Localization::loadCSV(
        table("KEY,English\nweek_1_time,week\nweek_234_time,weeks\nhour_time,hour\nhours_2_4_time,hours\n"
              "hours_time,h1;h234;h\ndays_2_4_time,days\n"),
        false);
    constexpr int hour = 3600, day = 24 * hour;
    struct {
        int seconds;
        bool round;
        const char* label;
    } cases[] = {{0, false, ""},
                 {59, false, "00:59"},
                 {hour, false, "1 hour"},
                 {12 * hour, false, "12 h"},
                 {21 * hour, false, "21 h1"},
                 {22 * hour, false, "22 hours"},
                 {6 * day + hour, false, "1 week"},
                 {10 * day + 12 * hour, false, "2 weeks"},
                 {3 * day, false, "3 days"},
                 {1799, true, "29:59"},
                 {2700, true, "1 hour"}};
    for (auto& c : cases) EXPECT_EQ(TimeSpanUtil::getDateLabel(c.seconds, c.round), c.label) << c.seconds;
    // {0} stands for the amount and {1} for its word.
    EXPECT_EQ(TimeSpanUtil::getDateLabel(hour, false, "in {0} {1}!"), "in 1 hour!");
}

}
