// What the game would know of a folder of levels as its texts are now, or as they would be after some changes.
#pragma once

#include "core/json/JSONNode.h"
#include "engine/assets/Importer.h"

#include <filesystem>

namespace packer {

class LevelCatalogue {
public:
    using JSONClass = game::JSONClass;
    using JSONNode = game::JSONNode;

    // content/levels, or the levels of a live event: content/bundles/buoys/levels. `changes` has the texts of files by their
    // names, an empty one for a file that goes.
    LevelCatalogue(const std::filesystem::path& folder, const JSONNode& changes);

    // {"seasons": […], "episodes": […], "levels": […], "levelAdaptations": […]} as the game knows them; a level names its "file".
    // With boards these stand in the adaptations. "texts" has each season's text with all its episodes, "errors" what is
    // wrong: {"file": …, "line": …, "text": …}.
    JSONClass toJson(bool withBoards) const;

private:
    using File = engine::Importer::File;
    void readFolder(const std::filesystem::path& folder, const JSONNode& changes);

    std::string start_; // of the paths that importers see
    std::vector<File> files_;
};

}
