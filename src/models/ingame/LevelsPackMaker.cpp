/*
 * Turns the level files of one bundle into a single pack of linked rows: a season, its episodes,
 * the levels, their selectors and their boards. make sorts the files by level number, runs the
 * checks and then builds the rows, in an order that matters because the settings need the number
 * of levels, and rewards, episodes and levels need episodes_. A failed check writes its error to
 * the file concerned and clears isGood_, which holds back the pack but not the remaining checks.
 */
#include "models/ingame/LevelsPackMaker.h"

#include "core/util/StringTools.h"
#include "engine/base/Text.h"
#include "models/ingame/InGameModelJsonStrategy.h"
#include "models/ingame/LevelImporter.h"
#include "models/ingame/LevelText.h"
#include "models/ingame/LobbyData.h"

namespace game {

namespace {

// The id follows from the name alone, so rows can refer to each other by computing idOf of a name,
// whatever order they are made in.
JSONClass entity(const std::string& name) {
    JSONClass json;
    json.add("id", StringTools::idOf(name));
    json.add("name", name);
    return json;
}

}

std::string LevelsPackMaker::bundleOf(const std::string& path) {
    size_t colon = path.find(':');
    return colon == path.npos ? "" : path.substr(0, colon);
}

void LevelsPackMaker::make(const std::string& bundle, const std::vector<File*>& files,
                           const engine::Importer::Content& content) {
    LevelsPackMaker maker(bundle);
    File* settings = nullptr;
    for (File* file : files) {
        if (file->path.ends_with(settingsEnding))
            settings = file;
        else if (auto number = LevelImporter::numberOf(file->path))
            maker.files_[*number] = file;
        else
            file->result.errors.push_back({0, LevelImporter::wrongName});
    }
    maker.checkNumbers();
    if (settings) maker.readSettings(*settings);
    // Without levels there is no file to carry the pack, and begin() below would have nothing to
    // point to.
    if (maker.files_.empty()) return;
    // An error about rewards goes to the settings, or to the first level when there are none.
    maker.checkRewards(settings ? *settings : *maker.files_.begin()->second, content);
    maker.addEpisodes();
    // Runs even after a failed check, so that each level file still gets its own mistakes
    // reported.
    for (auto& [number, file] : maker.files_) maker.addLevel(number, *file);
    if (maker.isGood_) maker.files_.begin()->second->result.assets.push_back(maker.pack());
}

// Goes through the numbers in the map's rising order. Counting on from the number found reports a
// gap once: with 1, 2, 4, 5 only level 4 gets an error, that there is no level 3 before it.
void LevelsPackMaker::checkNumbers() {
    int expected = 1;
    for (auto& [number, file] : files_) {
        if (number != expected)
            file->result.errors.push_back(
                {0, "there is no level " + std::to_string(expected) + " before it"});
        isGood_ &= number == expected;
        expected = number + 1;
    }
}

void LevelsPackMaker::checkRewards(File& file, const engine::Importer::Content& content) {
    std::string event = "live/" + bundle_;
    Data blueprint = content.find(event, "SceneNode");
    for (auto& [part, fields] : blueprint["parts"].map()) {
        // Parts without a list of rewards give 0 here and are passed over.
        int rewards = int(fields["rewardsForEpisodes"].list().size());
        if (!rewards || rewards == episodes_) continue;
        file.result.errors.push_back({0, std::to_string(episodes_) + " episodes, but " + event + " has " +
                                             std::to_string(rewards) + " rewards for them"});
        isGood_ = false;
    }
}

void LevelsPackMaker::readSettings(File& file) {
    int row = 0;
    for (auto& line : Text::split(file.text, "\n")) {
        // Blank lines and comments count too, so that the row in an error is the one in the file.
        ++row;
        std::string text = Text::trim(line);
        if (text.empty() || text.starts_with('#')) continue;
        // A missing or unreadable number becomes 0 and so gets the same message as a line of
        // another kind.
        int count =
            text.starts_with("episodes:") ? Text::parse<int>(Text::trim(text.substr(9))).value_or(0) : 0;
        int levels = int(files_.size());
        // Episodes must divide the levels evenly: 12 levels make 6 episodes of 2, but 5 episodes
        // would leave 2 levels over.
        std::string wrong = count < 1        ? "here stands \"episodes: 6\""
                            : levels % count ? std::to_string(levels) + " levels don't make " +
                                                   std::to_string(count) + " episodes of the same length"
                                             : "";
        if (!wrong.empty()) file.result.errors.push_back({row, wrong});
        isGood_ &= wrong.empty();
        // Falls back to one episode after a mistake, which keeps the later division by episodes_
        // valid.
        episodes_ = wrong.empty() ? count : 1;
    }
}

void LevelsPackMaker::addEpisodes() {
    seasons_.emplace_back(entity(bundle_).toString());
    for (int i = 1; i <= episodes_; ++i) {
        auto name = [&](int number) { return bundle_ + " " + std::to_string(number); };
        auto episode = entity(name(i));
        episode.add("season_id", StringTools::idOf(bundle_));
        // The first episode has no such field; the others form a chain through it.
        if (i > 1) episode.add("prev_episode_id", StringTools::idOf(name(i - 1)));
        episodeRows_.emplace_back(episode.toString());
    }
}

void LevelsPackMaker::addLevel(int number, File& file) {
    std::vector<LevelText::Problem> mistakes, warnings;
    auto board = LevelText::readPlayable(file.text, mistakes, warnings);
    for (auto& mistake : mistakes) file.result.errors.push_back({mistake.line, mistake.text});
    for (auto& warning : warnings) file.result.warnings.push_back({warning.line, warning.text});
    isGood_ &= bool(board);
    if (!board) return;
    LevelImporter::addNames(file.text, *board, file.result);

    auto name = [&](int level) { return bundle_ + "/" + std::to_string(level); };
    // The length gives a level its episode: with 12 levels in 6 episodes it is 2, and level 5 goes
    // to episode 1 + 4 / 2 = 3.
    int length = int(files_.size()) / episodes_;
    auto level = entity(name(number));
    // Has to be read before the end of this method, where the board's name gives way to the one
    // its id is made from.
    level.add("title", board->name);
    level.add("episode_id",
              StringTools::idOf(bundle_ + " " + std::to_string(1 + (number - 1) / std::max(1, length))));
    level.add("prev_level_id", number > 1 ? StringTools::idOf(name(number - 1)) : -1);
    levels_.emplace_back(level.toString());

    LobbyData lobby;
    lobby.update(*board);
    auto selector = entity(name(number));
    selector.add("condition", LevelImporter::everybody);
    selector.add("level_id", StringTools::idOf(name(number)));
    selector.add("lobby_data", lobby.toJson());
    selectors_.emplace_back(selector.toString());

    // The same name gives the level, its selector and its board the same id.
    board->id = StringTools::idOf(name(number));
    board->name = name(number);
    boards_.emplace_back(InGameModelJsonStrategy::write(*board).toString());
}

// Players who have another version of it get this one.
engine::PackedAsset LevelsPackMaker::pack() const {
    // The version is computed from the rows themselves, so it stays the same for unchanged rows.
    // The season is left out, as it depends on nothing but the bundle's name.
    std::string all;
    for (auto* list : {&episodeRows_, &levels_, &selectors_, &boards_})
        for (auto& text : *list) all += text.text();
    return {"levels.asset", "BundledLevelsPack",
            Data::Map{{"version", StringTools::idOf(all)},
                      {"levelsName", bundle_ + "Levels"},
                      {"seasons", seasons_},
                      {"episodes", episodeRows_},
                      {"lvls", levels_},
                      {"selectors", selectors_},
                      {"inGameModels", boards_}}};
}

}
