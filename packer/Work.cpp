/*
 * Gives the packing of one file its access to other files and types, and notes what it looked at.
 * Reads, listings and searches leave a stamp in `uses`, for missing files too, and findType leaves
 * a checksum of the type in `types`. Results of importers, links and errors gather in the same
 * object.
 */
#include "packer/Work.h"

#include "engine/assets/ByteWriter.h"
#include "engine/assets/Pack.h"
#include "engine/base/Text.h"
#include "packer/Yaml.h"

#include <filesystem>

namespace packer {

namespace {

// A checksum over a type's description: its name, fields, value names and operations, and the same
// for types held in its fields. Sums are kept for the whole run and shared between threads, hence
// the mutex.
uint64_t sumOf(const Type& type) {
    static std::mutex mutex;
    static std::map<const Type*, uint64_t> sums;
    std::lock_guard guard(mutex);
    if (auto known = sums.find(&type); known != sums.end()) return known->second;

    engine::ByteWriter description;
    std::set<const Type*> seen;
    auto add = [&](auto& self, const Type& type) -> void {
        // The name is written even for a type seen before, but its contents only once; otherwise a
        // type that holds a list of itself would never end.
        description.text(type.fullName());
        if (!seen.insert(&type).second) return;
        auto addField = [&](auto& addField, const engine::FieldType& field) -> void {
            description.byte(uint8_t(field.kind));
            if (field.element) addField(addField, *field.element);
            if (!field.type) return;
            // A reference adds only the name of its type, so a change inside that type leaves this
            // sum as it was.
            if (field.kind == engine::FieldKind::Reference)
                description.text(field.type().fullName());
            else
                self(self, field.type());
        };
        for (auto* field : type.fields()) {
            description.text(field->name());
            description.text(field->tag("names"));
            addField(addField, field->type());
        }
        for (auto& value : type.valueNames()) description.text(value);
        for (auto& operation : type.operationNames()) description.text(operation);
    };
    add(add, type);
    return sums[&type] = engine::Pack::sum(description.bytes);
}

}

Work::Work(const Files& files, Problems& problems, std::string name)
    : files(files), problems(problems), file(std::move(name)) {
    uses[file] = files.stamp(file);
    path = file;
    if (path.ends_with(".yaml")) path.resize(path.size() - 5);
    bundle = bundleOf(files, file);
    if (path.starts_with("resources/")) path.erase(0, 10);
    if (path.starts_with("bundles/")) path.erase(0, 9 + bundle.size());
}

// bundles/sea/x belongs to sea. resources/sea/x does so only if sea is among the portions, and
// otherwise to resources. The file must lie within a folder, as the second part is read unchecked.
std::string Work::bundleOf(const Files& files, const std::string& file) {
    auto folders = engine::Text::split(file, "/");
    if (folders[0] == "bundles") return folders[1];
    bool isPortion = folders[0] == "resources" && files.portions.contains(folders[1]);
    return isPortion ? folders[1] : "resources";
}

// The importer knows only lines; place makes full places of them. The lists are moved out of
// `result`, which is why it is taken by value.
void Work::add(engine::Importer::Result result) {
    for (auto& [line, text] : result.errors) error(place(line), text);
    for (auto& [line, text] : result.warnings) problems.warning(place(line), text);
    for (auto& [line, list, name, isWish] : result.names) names.push_back({place(line), list, name, isWish});
    std::ranges::move(result.newNames, std::back_inserter(newNames));
    std::ranges::move(result.assets, std::back_inserter(assets));
    std::ranges::move(result.rows, std::back_inserter(rows));
}

Bytes Work::read(const std::string& name) {
    uses[name] = files.stamp(name);
    return files.read(name);
}

std::string Work::readText(const std::string& name) {
    uses[name] = files.stamp(name);
    return files.readText(name);
}

Source Work::readYaml(const std::string& name) {
    // A missing file is no error here: it gives an empty Source, and the 0 records that it was
    // looked for.
    if (!files.stamp(name)) {
        uses[name] = 0;
        return {};
    }
    return packer::readYaml(readText(name), files.pathOf(name), problems);
}

Source Work::readOwn(const std::string& key) {
    Source source = readYaml(file);
    // The path has lost .yaml already, and stem takes off one more ending: ui/Coin.sound gives
    // Coin. A wrong name is reported, but the source is returned all the same.
    std::string name = std::filesystem::path(path).stem();
    auto* given = source.find(key);
    if (source && (!given || given->word != name))
        error(given ? given->place : source.place, "in a file of this name stands " + key + ": " + name);
    return source;
}

std::vector<std::string> Work::list(const std::string& folder) {
    uses[folder] = files.stamp(folder);
    return files.list(folder);
}

std::string Work::findFile(const std::string& path, std::string_view ending) {
    engine::AssetLink link{path};
    auto [other, rest] = link.parts();
    std::string inBundle = "bundles/" + std::string(other.empty() ? bundle : other) + "/";
    for (const std::string& folder : {inBundle, std::string("resources/")}) {
        // Without a bundle in the path, the own bundle is searched first and then resources. With
        // one, only that bundle is searched, unless it is called resources.
        if (!other.empty() && folder != inBundle && other != "resources") continue;
        std::string name = folder + std::string(rest) + std::string(ending);
        // Noted even when the file isn't there, so that `uses` also holds the places that were
        // tried before the find.
        uses[name] = files.stamp(name);
        if (uses[name]) return name;
    }
    return "";
}

// Gives paths as findFile takes them, without folder and ending:
// bundles/sea/ui/Popup.blueprint.yaml becomes ui/Popup. Unlike the searches it notes nothing in
// `uses`.
std::vector<std::string> Work::known(std::string_view ending) const {
    std::vector<std::string> paths;
    for (const std::string& folder : {"bundles/" + bundle + "/", std::string("resources/")})
        for (auto& [name, stamp] : files.all())
            if (name.starts_with(folder) && name.ends_with(ending))
                paths.push_back(name.substr(folder.size(), name.size() - folder.size() - ending.size()));
    return paths;
}

bool Work::hasSound(const std::string& shortName) {
    // A sound may exist only in numbered form: steps is found through steps_1.sound.yaml.
    for (auto ending : {".sound.yaml", "_1.sound.yaml", ".ogg", ".wav"})
        if (!findFile("sounds/" + shortName, ending).empty()) return true;
    return !findFile("music/" + shortName, ".score.yaml").empty();
}

const Type* Work::findType(const std::string& name) {
    // An unknown name is noted as well, with the sum 0.
    types[name] = typeSum(name);
    return Type::find(name);
}

uint64_t Work::typeSum(const std::string& name) {
    const Type* type = Type::find(name);
    return type ? sumOf(*type) : 0;
}

Data Work::link(const Source& path, const Type& wanted) {
    links.push_back({path.place, path.word, &wanted});
    // The text is the index in `links`, so the first link is #0. Entries there must keep their
    // places, or these numbers would point to others.
    return engine::AssetLink{"#" + std::to_string(links.size() - 1)};
}

}
