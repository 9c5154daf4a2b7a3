/*
 * Feeds level, season and pack texts to the importer and checks the rows, names, assets and errors
 * that come out. read() looks at one file alone and takes the level's number from its path. join()
 * then sees the files together, which it needs for the order of levels, for their episodes and for
 * packs. Errors carry the line they belong to, or 0 where they concern the file as a whole.
 */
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
    ASSERT_EQ(good.rows.size(), 2u);

    // A night board is one more of its level, and no level of its own.
    auto night = importer.read("levels/night/17.level", level);
    // The first row ties a board to a level under a condition, the second is the board itself. The
    // folder gives the condition, here passed, while the number still points to level 17.
    ASSERT_EQ(night.rows.size(), 2u);
    EXPECT_EQ(night.rows[0].cells["level_id"].whole(), 17);
    EXPECT_EQ(night.rows[0].cells["condition"].text(), "passed");
    EXPECT_EQ(night.rows[1].cells["name"].text(), "night/17");
    // The boards of one level need ids of their own, or one would take the place of the other.
    EXPECT_NE(night.rows[1].cells["id"].whole(), good.rows[1].cells["id"].whole());

    EXPECT_FALSE(importer.read("levels/bay.level", level).errors.empty());
    EXPECT_FALSE(
        importer.read("levels/1.level", Text::replace(level, "moves: 9", "moves: 0")).errors.empty());
}

TEST(LevelImporter, asksForTheNamesOfWhatGoalsCollect) {
    auto names = LevelImporter()
                     .read("levels/1.level", "name: Bay\nmoves: 9\ngoals: bv_box2|bv_box1 2, cell bv_ice1 1\n"
                                             "colours: red blue green\nboard:\n  o 1 o\n  2 o o\n"
                                             "ground:\n  . i .\n  . . .\n")
                     .names;
    for (std::string view : {"bv_box2", "bv_ice1"})
        EXPECT_TRUE(std::ranges::any_of(names, [&](auto& one) {
            return one.line == 3 && one.list == "texts" && one.name == view;
        })) << view;
}

namespace {

// Finds nothing, so join() has only the files it is given to work with.
class NothingElse : public engine::Importer::Content {
public:
    Data find(const std::string&, const std::string&) const override { return {}; }
    std::vector<std::string> list(const std::string&) const override { return {}; }
};

}

TEST(LevelImporter, readsSeasonsWithTheirEpisodesAndLevels) {
    const std::string level =
        "name: Bay\nmoves: 9\ngoals: redBlock 5\ncolours: red blue green\nboard:\n  o o o\n  o o o\n";
    const std::string way = "# The way\nid: 1\nmain: yes\n4 Bay: 1-2\n7 Cove: 3\n8 Later:\n";
    using Texts = std::map<std::string, std::string>;
    // Reads each file alone, joins them and gives the rows as text, or the errors instead if there
    // are any.
    auto rowsOf = [&](const Texts& texts) {
        std::vector<engine::Importer::File> files;
        // The map is sorted by name, which makes the order of the rows predictable.
        for (auto& [name, text] : texts)
            files.push_back({"levels/" + name, text, LevelImporter().read("levels/" + name, text)});
        LevelImporter().join(files, NothingElse());
        std::string rows, errors;
        for (auto& file : files) {
            for (auto& row : file.result.rows) {
                if (row.table == "inGameModels") continue;
                rows += row.table;
                for (const char* cell :
                     {"id", "name", "episode_id", "prev_level_id", "prev_episode_id", "condition"})
                    if (Data value = row.cells[cell])
                        rows +=
                            " " + (value.is<std::string>() ? value.text() : std::to_string(value.whole()));
                rows += "\n";
            }
            for (auto& error : file.result.errors)
                errors += file.path.substr(7) + ":" + std::to_string(error.line) + ": " + error.text + "\n";
        }
        return errors.empty() ? rows : errors;
    };
    Texts good{{"1.level", level}, {"2.level", level}, {"3.level", level}, {"season1.season", way}};
    // A level shows its id, name, episode and the level before it. Level 3 has 2 there although it
    // opens episode 7, so the chain runs across episodes. Episode 7 follows 4 in the same way, and
    // -1 marks a beginning.
    EXPECT_EQ(rowsOf(good), "level_adaptations 1 1 focusGroup_28\nlevels 1 1 4 -1\n"
                            "level_adaptations 2 2 focusGroup_28\nlevels 2 2 4 1\n"
                            "level_adaptations 3 3 focusGroup_28\nlevels 3 3 7 2\n"
                            "episodes 4 Bay -1\nepisodes 7 Cove 4\nseasons 1 season1 4\n");

    Texts more = good;
    // A season whose levels lie in a folder of their own starts a chain of its own, hence the -1
    // below.
    more["chests.season"] = "id: 35\n9 chests_episode1: 1\n", more["chests/1.level"] = level;
    more["hard/2.level"] = "for: attempted_3_times\n" + level;
    std::string rows = rowsOf(more);
    EXPECT_LT(rows.find("hard/2 attempted_3_times"), rows.find("level_adaptations 2 2 focusGroup_28"))
        << "the game takes the first that fits";
    EXPECT_NE(rows.find("chests_episode1_1 9 -1"), std::string::npos) << rows;

    // Each entry adds or replaces one file of the good set. Levels 1 to 3 have their episodes
    // already, so a new range must go on with 4: 5-6 leaves a gap, and 4-6 begins rightly but
    // finds no file.
    const std::tuple<const char*, std::string, const char*> faults[]{
        {"4.level", level, "4.level:0: no episode"},
        {"3.level", "", "3.level:0: "},
        {"night/9.level", level, "night/9.level:0: there is no level 9"},
        {"hard/2.level", level, "hard/2.level:0: wanted a line"},
        {"season1.season", way + "9 Far: 5-6\n", "season1.season:7: its levels begin with 4"},
        {"season1.season", way + "9 Far: 4-6\n", "season1.season:7: there is no level 4"},
        {"season1.season", way + "4 Far:\n", "season1.season:7: this episode stands here twice"},
        {"season1.season", way + "Far: 4-5\n", "season1.season:7: wanted an episode"},
        {"season2.season", "id: 1\n", "season2.season:0: another season has this id"},
        {"season2.season", "main: no\n", "season2.season:0: a season has an id"},
        {"season2.season", "id: 2\nmain: yes\n", "season2.season:0: season1 is the main season, too"},
    };
    for (auto& [file, text, error] : faults) {
        Texts wrong = good;
        wrong[file] = text;
        // Looks for the expected error among all that came, since one fault may cause several.
        EXPECT_NE(rowsOf(wrong).find(error), std::string::npos) << error << "\n" << rowsOf(wrong);
    }
}

TEST(LevelImporter, makesAPackOfTheLevelsOfABundle) {
    const std::string level =
        "name: Bay\nmoves: 9\ngoals: redBlock 5\ncolours: red blue green\nboard:\n  o o o\n  o o o\n";
    auto packOf = [&](std::vector<std::pair<std::string, std::string>> texts) {
        std::vector<engine::Importer::File> files;
        // The bundle's name stands before the colon. The results are left empty, so join() has to
        // work from the texts alone.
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

    // 10 stands before 2, as in a list sorted by name, so the pack has to order its levels by
    // number. Ten levels in five episodes make two for each, and moon/10 belongs to the last.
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
    // The pack holds each level and episode as a JSON text, which has to be parsed before its
    // fields can be compared.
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
        // A faulty bundle gives no pack at all, not even one of its good levels.
        EXPECT_FALSE(none) << fault.error;
        EXPECT_TRUE(errors.starts_with(fault.error)) << errors;
    }
}

}
