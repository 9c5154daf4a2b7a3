// Makes the levels of a live event's bundle (content/bundles/<name>/levels/<number>.level) the BundledLevelsPack "levels" in
// it. They are one episode, unless the file levels.pack beside them says otherwise:
//
//   episodes: 6
#pragma once

#include "core/json/JSONNode.h"
#include "engine/assets/Importer.h"

namespace game {

class LevelsPackMaker {
public:
    using File = engine::Importer::File;

    static constexpr const char* settingsEnding = ".pack";

    static std::string bundleOf(
        const std::string& path); // of "buoys:levels/4.level"; empty: it is one of the main way
    // All files of one bundle. Gives them what is wrong with them, and the first one the pack.
    static void make(const std::string& bundle, const std::vector<File*>& files,
                     const engine::Importer::Content& content);

private:
    explicit LevelsPackMaker(std::string bundle) : bundle_(std::move(bundle)) {}
    void readSettings(File& file);
    void checkNumbers();
    void checkRewards(File& file, const engine::Importer::Content& content); // each episode has one
    void addLevel(int number, File& file);
    void addEpisodes();
    engine::PackedAsset pack() const;

    const std::string bundle_;
    std::map<int, File*> files_; // by the numbers of their levels
    int episodes_ = 1;
    bool isGood_ = true;
    engine::Data::List seasons_, episodeRows_, levels_, selectors_, boards_; // texts
};

}
