/*
 * Checks the tables that turn karma, the number of the try and the progress in a level into the
 * next karma. They are tried as built in, as read from a server answer and as stored and read
 * back. Damaged text has to end in a JSONError and no other exception, and whatever can still be
 * read must give finite numbers.
 */
#include "core/json/JSON.h"
#include "level/adaptive/karma/KarmaParametersModel.h"

#include <gtest/gtest.h>
#include <random>

namespace game {

namespace {

// Two tiers: one with a row up to karma 0 and one above, and one that has nothing.
const std::string answer = R"({
    "levelProgressTiers": [{"id": 7, "progress_lower_bound": 50}, {"id": 3, "progress_lower_bound": 0},
                           {"id": 9, "progress_lower_bound": 100}],
    "deltas": [
        {"level_progress_tier_id": 3, "current_karma_lower_bound": 0, "attempt_lower_bound": 2, "is_absolute": false, "delta": 2.5},
        {"level_progress_tier_id": 3, "current_karma_lower_bound": 0, "attempt_lower_bound": 1, "is_absolute": false, "delta": 2},
        {"level_progress_tier_id": 3, "current_karma_lower_bound": -10, "attempt_lower_bound": 1, "is_absolute": true, "delta": 1},
        {"level_progress_tier_id": 3, "current_karma_lower_bound": -10, "attempt_lower_bound": 2, "is_absolute": true, "delta": 1.5},
        {"level_progress_tier_id": 3, "current_karma_lower_bound": 9, "attempt_lower_bound": 1, "is_absolute": false, "delta": 0},
        {"level_progress_tier_id": 3, "current_karma_lower_bound": 9, "attempt_lower_bound": 2, "is_absolute": false, "delta": 0}],
    "settings": [{"key": "WINNING_STREAK_NEXT", "value": -1.5}, {"key": "KARMA_OVERRIDE_BOOSTER_ATTEMPTS", "value": 4},
                 {"key": "somethingNew", "value": 1}]})";

KarmaParametersModel fromServer(const std::string& text) {
    // Text that is cut off is refused before parsing, with the same exception type that the parser
    // and the conversion use, so the tests wait for one type.
    if (!JSON::isWhole(text)) throw JSONError("cut off");
    return KarmaParametersModel::fromServerJson(JSON::parse(text));
}

}

TEST(KarmaParameters, aLossLooksUpKarmaAndProgress) {
    KarmaParametersModel rules;
    // The try is 3 throughout. Some rows add and some set: 5 becomes 6.5, but 0 and 0.05 both end
    // at -0.3. No limit applies here, as -9.5 goes down to -11.5.
    struct {
        float karma, progress;
        bool useKarmaFix;
        float after;
    } cases[]{
        {5, 0.2f, true, 6.5f},       {5, 0.2f, false, 5}, // the row is beyond the table
        {0, 0.35f, true, -0.3f},     {0.05f, 0.36f, true, -0.3f}, {-20, 1, true, -22},
        {-9.5f, 0.9f, true, -11.5f}, {11, 0.9f, true, 12.5f},     {-7, 0.6f, false, -5.5f},
        {0.5f, 0.75f, true, 0.7f},
    };
    for (auto& one : cases)
        EXPECT_NEAR(rules.recountKarma(one.karma, 3, one.progress, one.useKarmaFix), one.after, 1e-5)
            << one.karma << " at " << one.progress;
}

TEST(KarmaParameters, theServersTablesTakeOtherRowsForOtherTries) {
    // Tries count from 0 here and from 1 in the answer, so try 0 takes the column of bound 1. At
    // karma -3 that row is absolute and the result is 1 itself; at 9.5 the second column adds 2.5
    // and makes 12.
    auto rules = fromServer(answer);
    EXPECT_EQ(rules.recountKarma(-3, 0, 0.2f, true), 1);
    EXPECT_EQ(rules.recountKarma(-3, 8, 0.2f, true), 1.5f) << "the last column holds for all later tries";
    EXPECT_EQ(rules.recountKarma(9.5f, 1, 0.5f, true), 12);
    // Progress 0.9 falls into the tier that starts at 50, which has no deltas, so karma stays. A
    // progress of exactly 0.5 still belonged to the tier below.
    EXPECT_EQ(rules.recountKarma(-3, 0, 0.9f, true), -3) << "nothing is said of that progress";
    // The streak setting fills the last of seven entries. The first level to start from is not in
    // the answer and keeps its default, and the unknown key is passed over.
    EXPECT_EQ(rules.decreaseOnSuccessiveWins, (std::vector<float>{0, 0, 0, 0, 0, 0, -1.5f}));
    EXPECT_EQ(rules.overrideAttemptsBooster, 4);
    EXPECT_EQ(rules.startFromLevel, 24);
}

TEST(KarmaParameters, areStoredAsTheyAre) {
    for (auto& rules : {KarmaParametersModel(), fromServer(answer)}) {
        std::string text = rules.toJson().toString();
        EXPECT_EQ(KarmaParametersModel::fromJson(JSON::parse(text)).toJson().toString(), text);
    }
}

TEST(KarmaParameters, damagedServerTablesAreRefused) {
    // An attempt bound of 3 is refused because it leaves a gap after 1. Numbers given as words, a
    // delta of 1e30 and a missing delta or settings are refused as well.
    for (auto [before, now] : {std::pair(R"("attempt_lower_bound": 2)", R"("attempt_lower_bound": 0)"),
                               {R"("attempt_lower_bound": 2)", R"("attempt_lower_bound": 2000000000)"},
                               {R"("attempt_lower_bound": 2)", R"("attempt_lower_bound": 3)"},
                               {R"("delta": 2.5)", R"("delta": "nan")"},
                               {R"("delta": 2.5)", R"("delta": 1e30)"},
                               {R"("delta": 2.5)", R"("other": 2.5)"},
                               {R"("value": -1.5)", R"("value": "much")"},
                               {R"("settings")", R"("sittings")"}})
        EXPECT_THROW(fromServer(Text::replace(answer, before, now)), JSONError) << now;
}

TEST(KarmaParameters, surviveAnyDamage) {
    // The fixed seed gives the same texts on every run, so a failure can be repeated.
    std::mt19937 random(1);
    const std::string file = fromServer(answer).toJson().toString();
    const std::vector<std::string> words{"-1", "2000000000", "1e30", "nan", "[", "]", "{}",
                                         ",",  "\"",         "null", "",    "3", "0"};
    int readable = 0;
    for (int i = 0; i < 20'000; ++i) {
        // Odd rounds damage the stored form and even ones the server's answer; the reader below is
        // chosen by the same test and has to match.
        std::string text = i % 2 ? file : answer;
        // One to three changes, each writing a word over up to three characters. The empty word
        // just deletes.
        for (int changes = 0; changes <= i % 3; ++changes) {
            size_t from = random() % text.size();
            text.replace(from, random() % 4, words[random() % words.size()]);
        }
        // Every seventh text is also cut, possibly to nothing. It goes straight to the parser
        // here, without the check for wholeness.
        if (i % 7 == 0) text.resize(random() % text.size());
        try {
            auto json = JSON::parse(text);
            auto rules =
                i % 2 ? KarmaParametersModel::fromJson(json) : KarmaParametersModel::fromServerJson(json);
            ++readable;
            for (float karma : {-10.f, 0.f, 10.f})
                for (int attempt : {0, 1, 2'000'000'000})
                    EXPECT_TRUE(std::isfinite(rules.recountKarma(karma, attempt, 0.4f, i % 3))) << text;
        } catch (const JSONError&) {
        }
    }
    // Guards against a test that passes because nearly every text was refused and no karma was
    // ever computed.
    EXPECT_GT(readable, 1000);
}

}
