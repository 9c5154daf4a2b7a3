/*
 * Reads a folder of level texts through the game's own importer, with changes laid over the files,
 * and gives the result as JSON. The constructor works out how the paths begin, gathers the texts,
 * reads each one by itself and then joins them all. toJson sorts the rows by their tables and can
 * be called again, as it changes nothing here.
 */
#include "packer/LevelCatalogue.h"

#include "engine/base/Files.h"
#include "models/ingame/LevelImporter.h"
#include "models/ingame/SeasonText.h"

namespace packer {

using engine::Data;
using game::JSONArray, game::LevelImporter;

namespace {

// The join may ask for content from elsewhere. It is told that there is none, so the result rests
// on the texts of this folder alone.
class NothingElse : public engine::Importer::Content {
public:
    Data find(const std::string&, const std::string&) const override { return {}; }
    std::vector<std::string> list(const std::string&) const override { return {}; }
};

bool isOne(const std::string& name) {
    return std::ranges::any_of(LevelImporter().endings(),
                               [&](auto& ending) { return name.ends_with(ending); });
}

game::JSONClass toJson(const Data& cells) {
    game::JSONClass json;
    // A cell of text stays text, and one of another type goes in as a whole number.
    for (auto& [name, cell] : cells.map())
        json.add(name, cell.is<std::string>() ? game::JSONNode(cell.text()) : game::JSONNode(cell.whole()));
    return json;
}

game::JSONClass textOf(const std::string& file, const std::string& text) {
    // These problems stay here; toJson takes its errors from what the importer found in the same
    // file.
    std::vector<game::SeasonText::Problem> told;
    auto season = game::SeasonText::read(text, told);
    game::JSONClass json;
    json.add("file", file);
    json.add("name", std::filesystem::path(file).stem().string());
    json.add("id", season.id);
    json.add("main", season.isMain);
    json.add("active", season.isActive);
    JSONArray episodes;
    for (auto& episode : season.episodes) {
        game::JSONClass one;
        one.add("id", episode.id);
        one.add("name", episode.name);
        one.add("line", episode.line);
        one.add("first", episode.first);
        one.add("last", episode.last);
        episodes.add(one);
    }
    json.add("episodes", episodes);
    return json;
}

}

LevelCatalogue::LevelCatalogue(const std::filesystem::path& folder, const JSONNode& changes) {
    auto parent = std::filesystem::absolute(folder).lexically_normal().parent_path();
    // After a closing slash, as in "content/levels/", the first parent_path takes away just the
    // slash, so the folder itself has to go as well.
    if (!std::filesystem::absolute(folder).has_filename()) parent = parent.parent_path();
    // "content/bundles/buoys/levels" gives "buoys:levels/", while "content/levels" gives
    // "levels/".
    start_ =
        parent.parent_path().filename() == "bundles" ? parent.filename().string() + ":levels/" : "levels/";
    readFolder(folder, changes);
    for (File& file : files_) file.result = LevelImporter().read(file.path, file.text);
    // Joining looks across files, so it has to wait until each of them has its result.
    if (!files_.empty()) LevelImporter().join(files_, NothingElse());
}

void LevelCatalogue::readFolder(const std::filesystem::path& folder, const JSONNode& changes) {
    std::map<std::string, std::string> texts;
    for (auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (std::string name = entry.path().lexically_relative(folder).string(); isOne(name))
            texts[name] = engine::Files::read(entry.path()).value_or("");
    // The changes come after the files of the folder and so win over them. A text that is empty by
    // then is left out below, which is how a change removes a file. The map also puts the files in
    // the order of their names, whatever order the folder is walked in.
    for (auto& [name, text] : changes.members()) texts[name] = text.value();
    for (auto& [name, text] : texts)
        if (!text.empty()) files_.push_back({start_ + name, text, {}});
}

game::JSONClass LevelCatalogue::toJson(bool withBoards) const {
    // All four lists exist from the start, so each key is in the result even when nothing is
    // found. A row of a table without a list here makes lists.at throw.
    std::map<std::string, JSONArray> lists{
        {"seasons", {}}, {"episodes", {}}, {"levels", {}}, {"levelAdaptations", {}}};
    std::map<std::string, JSONClass> selectors; // by name
    JSONArray errors, texts;
    for (const File& file : files_) {
        std::string name = file.path.substr(start_.size());
        if (name.ends_with(LevelImporter::seasonEnding)) texts.add(textOf(name, file.text));
        for (auto& error : file.result.errors) {
            JSONClass json;
            json.add("file", name);
            json.add("line", error.line);
            json.add("text", error.text);
            errors.add(json);
        }
        for (auto& row : file.result.rows) {
            JSONClass json = packer::toJson(row.cells);
            if (row.table == "inGameModels") {
                // A board joins the adaptation of its name. That adaptation's row has to come
                // first, since it replaces whatever stands under the name.
                if (withBoards) selectors[json["name"].value()].add("ingame_data", json["data"]);
                continue;
            }
            if (row.table == "levels") json.add("file", name);
            if (row.table == "level_adaptations") selectors[json["name"].value()] = json;
            lists.at(row.table == "level_adaptations" ? "levelAdaptations" : row.table).add(json);
        }
        for (auto& asset : file.result.assets) // the pack of a live event
            for (auto [from, to] : {std::pair("seasons", "seasons"),
                                    {"episodes", "episodes"},
                                    {"lvls", "levels"},
                                    {"selectors", "levelAdaptations"}})
                for (auto& text : asset.fields[from].list()) lists.at(to).add(JSONNode::parse(text.text()));
    }
    JSONClass json;
    for (auto& [name, list] : lists) json.add(name, list);
    json.add("texts", texts);
    json.add("errors", errors);
    return json;
}

}
