/*
 * Finds the function that packs a file by the ending of its name, and holds the simpler ones of
 * these functions. Each gets a Work, reads its file and adds what comes of it to the assets, or
 * reports errors there. Kinds that the table in findPacking doesn't have go to the importers,
 * classes found through the type registry and made anew for each use. Descriptions with fields go
 * through FieldWriter or TreeWriter, while plain files keep their bytes.
 */
#include "packer/Kinds.h"

#include "engine/assets/Assetlet.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "packer/Csv.h"
#include "packer/Form.h"
#include "packer/TreeWriter.h"

#include <filesystem>

namespace packer {

using engine::Error;

namespace {

void packFile(Work& work) { work.assets.push_back({work.path, "FileAsset", Data(), work.read(work.file)}); }

void packSound(Work& work) { work.assets.push_back({work.path, "AudioClip", Data(), work.read(work.file)}); }

// The whole tree becomes one asset, its top node included.
void packBlueprint(Work& work) {
    auto tree = Tree::ofBlueprint(work, work.readYaml(work.file));
    work.assets.push_back({work.path, "SceneNode", TreeWriter(work, *tree).write(*tree)});
}

void packScene(Work& work) {
    auto top = Tree::ofScene(work, work.readOwn("scene"));
    // One writer, made with the whole tree, serves all the nodes. The top only holds them together
    // and isn't written itself.
    TreeWriter writer(work, *top);
    Data nodes = Data::List();
    for (auto& node : top->children) nodes.add(writer.write(*node));
    work.assets.push_back({work.path, "Scene", Data::Map{{"nodes", nodes}}});
}

void packFields(Work& work, const Source& fields, const std::string& className, const Place& place) {
    const Type* type = work.findType(className);
    // The class name can come from a file, so it may be unknown, no asset at all or a class that
    // can't be made. All three are refused before the type is used.
    if (!type || !type->isA(Type::of<engine::Asset>()) || !type->canMake())
        return work.error(place, "there is no asset class " + className);
    work.assets.push_back({work.path, className, FieldWriter(work).fields(fields, *type)});
}

void packAsset(Work& work) {
    Source source = work.readYaml(work.file);
    if (!source) return;
    // The class must be the first key, because just that entry is taken off and the rest are its
    // fields.
    if (source.map.empty() || source.map[0].key != "asset")
        return work.error(source.place, "a data asset starts with asset: and its class");
    // A copy, since the erasure below would pull the entry away from under a reference.
    auto asset = source.map[0];
    source.map.erase(source.map.begin());
    packFields(work, source, asset.value.word, asset.place);
}

// The bundles that come later are for the game to know; the engine has no use for them.
void packProject(Work& work) {
    Source project = work.readYaml(work.file);
    if (auto* later = project.find("later")) {
        const Type* order = work.findType("AssetBundleDownloadOrder");
        work.assets.push_back(
            {"AssetBundleDownloadOrder.asset", order->name(),
             Data::Map{{"toDownload", FieldWriter(work).value(*later, order->field("toDownload")->type())}}});
        // `later` points into this map, so it may be removed only after its value was written. It
        // must be gone before packFields takes the remaining entries as fields of Project.
        std::erase_if(project.map, [](auto& entry) { return entry.key == "later"; });
    }
    packFields(work, project, "Project", work.place());
}

// The fonts that the system has, by file name.
const std::map<std::string, std::filesystem::path>& installedFonts() {
    // Looked up once for the whole run. Of two files with the same name the one met first stays,
    // and without the folder the map is empty.
    static const auto fonts = [] {
        std::map<std::string, std::filesystem::path> fonts;
        std::error_code none;
        for (auto& entry : std::filesystem::recursive_directory_iterator("/usr/share/fonts", none))
            fonts.emplace(entry.path().filename(), entry.path());
        return fonts;
    }();
    return fonts;
}

// A font that the system has, or one that lies beside the description.
Bytes readFont(Work& work, const Source& name) {
    // The folder of the description plus the name; without a slash rfind + 1 is 0 and the name
    // stands alone. A file there goes before an installed one.
    std::string own = work.file.substr(0, work.file.rfind('/') + 1) + name.word;
    if (work.files.has(own)) return work.read(own);
    auto font = installedFonts().find(name.word);
    if (font == installedFonts().end()) {
        work.error(name.place, "the font " + name.word + " isn't installed");
        return {};
    }
    std::ifstream in(font->second, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
}

void packFont(Work& work) {
    Source source = work.readOwn("font");
    Form form(work, source, {"font", "regular", "thicken", "own", "fallback"});
    Data files = Data::List();
    // Puts a font file into an asset of its own and links it with its look. For the path
    // "ui/Main.font" and the file "a.ttf" that asset is "ui/Main/a.ttf". A file used twice is
    // stored once but listed twice, each time with its own look.
    auto add = [&](const Source& name, Data::Map look) {
        std::string path = work.path.substr(0, work.path.rfind('.')) + "/" + name.word;
        if (std::ranges::find(work.assets, path, &engine::PackedAsset::path) == work.assets.end())
            work.assets.push_back({path, "FileAsset", Data(), readFont(work, name)});
        look.emplace_back("data", engine::AssetLink{path});
        files.add(look);
    };
    // Also the default for the parts in `own`, and what the fallbacks get.
    double thicken = form.number("thicken", 0);
    if (auto* regular = form.find("regular"))
        add(*regular, {{"thicken", thicken}});
    else
        work.error(source.place, "a font has a file, as regular:");
    for (const Source& own : form.list("own")) {
        Form part(work, own, {"letters", "file", "size", "thicken"});
        if (auto* file = part.find("file"))
            add(*file, {{"letters", part.text("letters")},
                        {"size", part.number("size", 1)},
                        {"thicken", part.number("thicken", thicken)}});
        else
            work.error(own.place, "these letters have no file:");
    }
    // Fallbacks come last in the list, after the regular file and the parts for certain letters.
    for (const Source& fallback : form.list("fallback")) add(fallback, {{"thicken", thicken}});
    work.assets.push_back({work.path, "Font", Data::Map{{"files", files}}});
}

// The packer makes one table of all of them.
void packTexts(Work& work) {
    // Adds no asset: it just warns of empty cells. The first cell names the text, so the search
    // starts at the second.
    Csv table(work.readText(work.file), work.files.pathOf(work.file), work.problems);
    for (auto& [place, cells] : table.rows)
        for (size_t i = 1; i < cells.size(); ++i)
            if (cells[i].empty()) work.problems.warning(place, cells[0] + " has no text in " + table.head[i]);
}

void packImported(Work& work) {
    // Not null here: findPacking chooses this function only when an importer takes the file.
    auto importer = makeImporter(work.file);
    work.uses["the game's code"] = 1; // no file has this stamp: it is packed each time
    work.add(importer->read(work.fullPath(), work.readText(work.file)));
}

}

// The caller owns the result and must have asked canMake before.
static std::unique_ptr<engine::Importer> make(const Type& importer) {
    return std::unique_ptr<engine::Importer>(dynamic_cast<engine::Importer*>(importer.make()));
}

std::unique_ptr<engine::Importer> makeImporter(const std::string& file) {
    // The game's own kinds, by ending.
    static const auto importers = [] {
        // Built once, making each importer just to ask for its endings. If two claim the same
        // ending, the later one in the registry gets it.
        std::map<std::string, const Type*> importers;
        for (const Type* type : Type::of<engine::Importer>().subtypes())
            if (type->canMake())
                for (auto& ending : make(*type)->endings()) importers[ending] = type;
        return importers;
    }();
    // Endings are tried in alphabetical order, and the first that fits decides.
    for (auto& [ending, type] : importers)
        if (file.ends_with(ending)) return make(*type);
    return nullptr;
}

std::vector<engine::Importer::Table> importedTables() {
    std::vector<engine::Importer::Table> tables;
    // Classes that can't be made, such as abstract bases, are passed over.
    for (const Type* type : Type::of<engine::Importer>().subtypes())
        if (type->canMake()) std::ranges::move(make(*type)->tables(), std::back_inserter(tables));
    return tables;
}

Packing findPacking(const std::string& file) {
    // The first ending that fits wins, so a longer one must stand before the shorter one it
    // contains: ".doll.svg" before ".svg", ".texts.csv" before ".csv". A slash in front asks for
    // the whole file name: "shop/stock.csv" goes to packStock, "shop/livestock.csv" to packFile.
    static const std::pair<std::string_view, Packing> endings[] = {
        {"/sprites.yaml", packPictures},
        {".texts.csv", packTexts},
        {".blueprint.yaml", packBlueprint},
        {".scene.yaml", packScene},
        {"/IsoObjectModelCollection.asset.yaml", packIsland},
        {".asset.yaml", packAsset},
        {".font.yaml", packFont},
        {".ttf", [](Work&) {}}, // a font takes it along
        {".sound.yaml", packWrittenSound},
        {".score.yaml", packScore},
        {".clip.yaml", packClip},
        {".controller.yaml", packController},
        {"/stock.csv", packStock},
        {"/moves.tsv", packMoves},
        {".doll.svg", packDoll},
        {".video.yaml", packVideo},
        {".svg", packPicture},
        {".png", packPicture},
        {".jpg", packPicture},
        {".ogg", packSound},
        {".wav", packSound},
        {".txt", packFile},
        {".json", packFile},
        {".csv", packFile},
        {".sql", packFile},
        {".lua", packFile},
        {".bytes", packFile},
    };
    // Compared as a whole, so a project.yaml in a folder isn't meant.
    if (file == "project.yaml") return packProject;
    for (auto& [ending, packing] : endings)
        if (file.ends_with(ending)) return packing;
    // Importers come last and can't take over an ending from the table. Null means that nothing
    // packs this file.
    return makeImporter(file) ? packImported : nullptr;
}

}
