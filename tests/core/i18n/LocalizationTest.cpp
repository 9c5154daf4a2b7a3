#include "core/i18n/Localization.h"
#include "core/i18n/LocalizationHelper.h"
#include "core/i18n/UILocalize.h"
#include "core/steplets/TimeSpanUtil.h"
#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

Ref<FileAsset> table(std::string_view text) {
    auto* asset = new FileAsset;
    asset->onBytes({text.begin(), text.end()});
    return asset;
}

class Texts : public testing::Test {
protected:
    Texts() { Localization::Reset(); }
    TestGame engine;
};

TEST_F(Texts, followTheLanguage) {
    ASSERT_TRUE(Localization::LoadCSV(table("KEY,English,Russian\r\n"
                                            "hello,Hello,\"Привет, мир\"\r\n"
                                            "only,Only here,\r\n"
                                            "quote,\"a \"\"b\"\"\nc\",x\\ny\r\n"
                                            "short,One\n"
                                            ",nobody,x\n"),
                                      false));
    auto label = SceneNode::create("label");
    label->add<Label>()->text = "hello";
    label->add<UILocalize>();
    engine.frames(1);
    EXPECT_EQ(label->get<Label>()->text, "Hello");

    Localization::SetLanguage("Russian");
    EXPECT_EQ(label->get<Label>()->text, "Привет, мир");
    EXPECT_EQ(Localization::Get("only"), "Only here");
    EXPECT_EQ(Localization::Get("short"), "One");
    EXPECT_EQ(Localization::Get("quote"), "x\ny");
    EXPECT_EQ(Localization::Get("unknown"), "unknown");
    EXPECT_FALSE(Localization::Exists("unknown"));
    Localization::SetLanguage("English");
    EXPECT_EQ(Localization::Get("quote"), "a \"b\"\nc");
    Localization::SetLanguage("Klingon");
    EXPECT_EQ(Localization::language(), "English");
    Localization::ReplaceKey("only", "Instead");
    EXPECT_EQ(Localization::Get("only"), "Instead");
}

TEST_F(Texts, beginInTheLanguageOfTheDeviceAndKeepThatOfThePlayer) {
    auto start = [](Language device) {
        Localization::Reset();
        Device::facts().language = device;
        Localization::LoadCSV(table("KEY,English,Russian\na,b,c\n"), false);
        return Localization::language();
    };
    EXPECT_EQ(start(Language::Russian), "Russian");
    EXPECT_EQ(start(Language::French), "English");
    Localization::SetLanguage("Russian");
    EXPECT_EQ(start(Language::English), "Russian");
}

TEST_F(Texts, mergeAnotherTable) {
    Localization::LoadCSV(table("KEY,English,French\na,A,Á\nb,B,\n"), false);
    Localization::LoadCSV(table("KEY,German,English\nb,Be,Bee\ntip1,x,One\ntip2,x,Two\n"), true);
    EXPECT_EQ(Localization::Get("b"), "Bee");
    EXPECT_EQ(LocalizationHelper::GetVariations("Tip"), (std::vector<std::string>{"One", "Two"}));
    Localization::SetLanguage("German");
    EXPECT_EQ(Localization::Get("a"), "A");
    EXPECT_EQ(Localization::Get("b"), "Be");
    EXPECT_FALSE(Localization::LoadCSV(table("no table"), true));
    EXPECT_EQ(LocalizationHelper::GetLanguage("french"), "French");
    EXPECT_EQ(LocalizationHelper::GetLanguage("xx"), "English");
}

TEST_F(Texts, tellSpansOfTime) {
    Localization::LoadCSV(
        table("KEY,English\nweek_1_time,week\nweek_234_time,weeks\nhour_time,hour\nhours_2_4_time,hours\n"
              "days_2_4_time,days\n"),
        false);
    constexpr int hour = 3600, day = 24 * hour;
    struct {
        int seconds;
        bool round;
        const char* label;
    } cases[] = {{0, false, ""},
                 {59, false, "00:59"},
                 {hour, false, "1 hour"},
                 {22 * hour, false, "22 hours"},
                 {6 * day + hour, false, "1 week"},
                 {10 * day + 12 * hour, false, "2 weeks"},
                 {3 * day, false, "3 days"},
                 {1799, true, "29:59"},
                 {2700, true, "1 hour"}};
    for (auto& c : cases) EXPECT_EQ(TimeSpanUtil::GetDateLabel(c.seconds, c.round), c.label) << c.seconds;
    EXPECT_EQ(TimeSpanUtil::GetDateLabel(hour, false, "in {0} {1}!"), "in 1 hour!");
}

}
