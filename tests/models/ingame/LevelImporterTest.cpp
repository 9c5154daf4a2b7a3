#include "models/ingame/LevelImporter.h"

#include "core/json/JSONNode.h"
#include "engine/base/Text.h"

#include <gtest/gtest.h>

namespace game {

TEST(LevelImporter, refusesLevelsThatCannotBeWon) {
    LevelImporter importer;
    std::string level =
        "name: Bay\nmoves: 9\ngoals: redBlock 5\ncolours: red blue green\nboard:\n  o o o\n  o o o\n";
    auto good = importer.read("levels/17.level", level);
    ASSERT_TRUE(good.errors.empty()) << good.errors[0].text;
    ASSERT_EQ(good.rows.size(), 3u);
    EXPECT_EQ(good.rows[2].cells["prev_level_id"].whole(), 16);
    EXPECT_EQ(good.rows[2].cells["episode_id"].whole(), 2);

    // A night board is one more of its level, and no level of its own.
    auto night = importer.read("levels/night/17.level", level);
    ASSERT_EQ(night.rows.size(), 2u);
    EXPECT_EQ(night.rows[0].cells["level_id"].whole(), 17);
    EXPECT_EQ(night.rows[0].cells["condition"].text(), "passed");
    EXPECT_EQ(night.rows[1].cells["name"].text(), "night/17");
    EXPECT_NE(night.rows[1].cells["id"].whole(), good.rows[1].cells["id"].whole());

    EXPECT_FALSE(importer.read("levels/bay.level", level).errors.empty());
    EXPECT_FALSE(
        importer.read("levels/1.level", Text::replace(level, "moves: 9", "moves: 0")).errors.empty());
}

namespace {

class NothingElse : public engine::Importer::Content {
public:
    Data find(const std::string&, const std::string&) const override { return {}; }
    std::vector<std::string> list(const std::string&) const override { return {}; }
};

}

TEST(LevelImporter, makesAPackOfTheLevelsOfABundle) {
    const std::string level =
        "name: Bay\nmoves: 9\ngoals: redBlock 5\ncolours: red blue green\nboard:\n  o o o\n  o o o\n";
    auto packOf = [&](std::vector<std::pair<std::string, std::string>> texts) {
        std::vector<engine::Importer::File> files;
        for (auto& [name, text] : texts) files.push_back({"moon:levels/" + name, text, {}});
        LevelImporter().join(files, NothingElse());
        Data pack;
        std::string errors;
        for (auto& file : files) {
            for (auto& asset : file.result.assets) pack = asset.fields;
            for (auto& [line, text] : file.result.errors)
                errors += file.path + ":" + std::to_string(line) + ": " + text + "\n";
        }
        return std::pair(pack, errors);
    };

    auto [pack, errors] = packOf({{"1.level", level},
                                  {"10.level", level},
                                  {"2.level", level},
                                  {"3.level", level},
                                  {"4.level", level},
                                  {"5.level", level},
                                  {"6.level", level},
                                  {"7.level", level},
                                  {"8.level", level},
                                  {"9.level", level},
                                  {"levels.pack", "# Boots\nepisodes: 5\n"}});
    EXPECT_EQ(errors, "");
    EXPECT_EQ(pack["episodes"].list().size(), 5u);
    ASSERT_EQ(pack["lvls"].list().size(), 10u);
    auto last = JSONNode::parse(pack["lvls"][9].text()), before = JSONNode::parse(pack["lvls"][8].text());
    EXPECT_EQ(last["name"].value(), "moon/10");
    EXPECT_EQ(last["prev_level_id"].asInt(), before["id"].asInt());
    EXPECT_EQ(last["episode_id"].asInt(), JSONNode::parse(pack["episodes"][4].text())["id"].asInt());

    const struct {
        std::vector<std::pair<std::string, std::string>> texts;
        const char* error;
    } faults[]{
        {{{"1.level", level}, {"3.level", level}}, "moon:levels/3.level:0: there is no level 2 before it\n"},
        {{{"bay.level", level}}, "moon:levels/bay.level:0: a level's file is named by its number\n"},
        {{{"1.level", Text::replace(level, "moves: 9", "moves: 0")}},
         "moon:levels/1.level:0: a level has moves"},
        {{{"1.level", level}, {"levels.pack", "\nepisodes: 2"}}, "moon:levels/levels.pack:2: 1 levels"},
        {{{"1.level", level}, {"levels.pack", "boots: 1"}}, "moon:levels/levels.pack:1: here stands"},
    };
    for (auto& fault : faults) {
        auto [none, errors] = packOf(fault.texts);
        EXPECT_FALSE(none) << fault.error;
        EXPECT_TRUE(errors.starts_with(fault.error)) << errors;
    }
}

}
