// Makes the catalogue of the levels beside their seasons (content/levels/): seasons, episodes and levels, and the boards that
// only some players get. See LevelImporter and SeasonText.
#pragma once

#include "engine/assets/Importer.h"
#include "models/ingame/InGameModel.h"
#include "models/ingame/SeasonText.h"

namespace game {

class SeasonsMaker {
public:
    using File = engine::Importer::File;
    using Rows = std::vector<engine::Importer::Row>;

    // Gives the files what is wrong with them, and their rows. What is for some players alone comes first, into `first`:
    // the game takes the first selector whose condition holds.
    static void make(const std::vector<File*>& files, engine::Importer::Result& first);

    struct Selector {
        int id;
        std::string name, condition;
        int levelId, seasonId;
    };
    static void addBoard(const Selector& selector, InGameModel& board, Rows& rows);

    // "levels/12.level": none, "levels/night/12.level": "night"
    static std::string folderOf(const std::string& path);
    static std::string lineOf(const std::string& text, const std::string& name); // its value, or nothing

private:
    struct Season {
        std::string name;
        File* file;
        SeasonText text;
        std::map<int, File*> levels;
    };

    SeasonsMaker(const std::vector<File*>& files, engine::Importer::Result& first);
    void readSeasons(const std::vector<File*>& files);
    void addLevel(File& file);
    void addOtherBoard(File& file, const std::string& folder);
    void addRows(Season& season);
    void addLevelRows(Season& season, const SeasonText::Episode& episode);

    std::map<std::string, Season> seasons_;
    Season* main_ = nullptr;
    engine::Importer::Result& first_;
};

}
