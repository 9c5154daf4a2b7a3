#include "packer/Packer.h"

#include "core/util/StringTools.h"
#include "engine/assets/Assets.h"
#include "engine/assets/PackWriter.h"
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "packer/BundleDescriptions.h"
#include "packer/ChainOffers.h"
#include "packer/Csv.h"
#include "packer/Databases.h"
#include "packer/FreeRewards.h"
#include "packer/Keys.h"
#include "packer/Kinds.h"
#include "packer/KnownNames.h"
#include "packer/LiveEvents.h"
#include "packer/NightSky.h"
#include "packer/Parameters.h"
#include "packer/SpecialOffers.h"
#include "packer/Svg.h"
#include "packer/Yaml.h"

#include <thread>

namespace packer {

namespace fs = std::filesystem;
using engine::AssetLink;
using engine::Pack;

namespace {

const std::string builtIn(engine::Assets::builtInName);

constexpr const char *facesFolder = "friends/", *avatarsFolder = "resources/faces/";
constexpr int faceWidth = 128, avatarWidth = 144; // which has room for ears and hats

bool isDatabase(const std::string& source) { return source.ends_with('/'); }

// A full disk may have cut it short.
bool isWhole(const std::string& bundleFile) {
    try {
        Pack pack(bundleFile);
        return true;
    } catch (const engine::Error&) {
        return false;
    }
}

}

Packer::Packer(const std::string& content, std::string target)
    : files_(content), target_(std::move(target)), memory_(Memory::read(target_ + "/.memory")) {
    engine::TypeTable::describeAll();
    if (files_.has("project.yaml")) readProject();
}

// Its mistakes are reported when the file is packed.
void Packer::readProject() {
    Problems ignored;
    Bytes text = files_.read("project.yaml");
    Source project = readYaml({text.begin(), text.end()}, files_.pathOf("project.yaml"), ignored);
    for (auto& name : project.listOf("portions")) files_.portions.insert(name.word);
    for (auto& entry : project.listOf("later")) {
        auto* name = entry.find("bundleName");
        if (!name) continue;
        if (!entry.find("packedBundles")) later_.insert(name->word);
        for (auto& one : entry.listOf("packedBundles")) {
            later_.insert(one.word);
            packages_[name->word].push_back(one.word);
        }
    }
}

std::string Packer::fileOf(const std::string& bundle) const {
    if (bundle == builtIn) return target_ + "/resources.pack";
    return later_.contains(bundle) ? onlineFile(bundle) : target_ + "/bundles/" + bundle;
}

// Once it is written, its name ends in its hash.
std::string Packer::onlineFile(const std::string& name) const {
    constexpr size_t hashLength = 32;
    for (auto& entry : fs::directory_iterator(target_ + "/online")) {
        std::string file = entry.path().filename();
        if (file.starts_with(name + "_") && file.size() == name.size() + 1 + hashLength) return entry.path();
    }
    return target_ + "/online/" + name;
}

std::string Packer::databaseFile(const std::string& folder) const {
    return target_ + "/shipped/" + fs::path(folder).parent_path().filename().string() + ".sqlite";
}

bool Packer::run() {
    fs::create_directories(target_ + "/bundles");
    fs::create_directories(target_ + "/online");
    fs::create_directories(target_ + "/shipped");
    Names sources = findSources(), stale;
    forget(sources);
    for (const std::string& source : sources) {
        auto known = memory_.records.find(source);
        if (known != memory_.records.end() && known->second.isFresh(files_)) continue;
        (isDatabase(source) ? staleDatabases_ : stale).insert(source);
    }
    if (!fs::exists(fileOf(builtIn))) staleBundles_.insert(builtIn); // there always is one
    pack(stale);
    joinImported();
    joinTexts();
    packFeeders();
    findLinks();
    findDependencies();
    packDatabases();
    drawFaces();
    packFilms();
    if (!problems.errors().empty()) return false;

    copyShipped();
    writeBundles();
    writeManifest();
    memory_.write(target_ + "/.memory");
    return true;
}

// The files that are packed one by one, and the folders of databases. Pictures go with the sprites.yaml beside them.
Packer::Names Packer::findSources() const {
    Names sources;
    for (auto& [file, stamp] : files_.all()) {
        std::string folder = file.substr(0, file.rfind('/') + 1);
        if (file.starts_with("databases/"))
            sources.insert(file.substr(0, file.find('/', 10) + 1));
        else if (!file.starts_with("shipped/") && !file.ends_with(Parameters::ending) &&
                 !file.starts_with(facesFolder) &&
                 !(findPacking(file) == packPicture && files_.has(folder + "sprites.yaml")))
            sources.insert(file);
    }
    return sources;
}

void Packer::forget(const Names& sources) {
    std::map<std::string, bool> isThere;
    std::erase_if(memory_.records, [&](const auto& entry) {
        auto& [source, record] = entry;
        std::string file = isDatabase(source) ? databaseFile(source) : fileOf(record.bundle);
        if (!isThere.contains(file)) isThere[file] = isDatabase(source) ? fs::exists(file) : isWhole(file);
        bool isMoved = !isDatabase(source) && record.bundle != Work::bundleOf(files_, source);
        if (sources.contains(source) && isThere[file] && !isMoved) return false;
        if (!isDatabase(source)) staleBundles_.insert(record.bundle);
        staleDatabases_.insert(record.databases.begin(), record.databases.end());
        return true;
    });
}

// Side by side: each file is on its own until links are looked up.
void Packer::pack(const Names& files) {
    std::vector<Work*> works;
    for (const std::string& file : files) {
        works.push_back(new Work(files_, problems, file));
        works_[file].reset(works.back());
        packed.insert(file);
    }
    std::atomic<size_t> next = 0;
    auto run = [&] {
        for (size_t i = next++; i < works.size(); i = next++) {
            Packing packing = findPacking(works[i]->file);
            try {
                if (packing)
                    packing(*works[i]);
                else
                    works[i]->error(works[i]->place(), "an unknown kind of file");
            } catch (const std::exception& error) {
                works[i]->error(works[i]->place(), error.what());
            }
        }
    };
    std::vector<std::jthread> threads(std::min<size_t>(std::thread::hardware_concurrency(), works.size()));
    for (auto& thread : threads) thread = std::jthread(run);
    threads.clear();

    for (Work* work : works) remember(*work);
}

void Packer::remember(const Work& work) {
    Record& record = memory_.records[work.file];
    staleDatabases_.insert(record.databases.begin(), record.databases.end());
    record = {work.bundle, work.uses, work.types, {}, {}, {}, {}};
    staleBundles_.insert(work.bundle);
    for (auto& asset : work.assets) {
        record.items.push_back({work.bundle, asset.path, asset.type, {}, work.place()});
        for (auto& [part, fields] : asset.fields["parts"].map()) record.items.back().parts.push_back(part);
    }
    for (auto& row : work.rows) record.databases.insert("databases/" + row.database + "/");
    staleDatabases_.insert(record.databases.begin(), record.databases.end());
}

// Importers see their files together, and beside them what other files have become.
class Packer::Content : public engine::Importer::Content {
public:
    explicit Content(const Packer& packer) : packer_(packer) {}

    Data find(const std::string& path, const std::string& type) const override {
        for (auto& [file, record] : packer_.memory_.records)
            for (auto& item : record.items) {
                if (item.type != type || Pack::key(item.path) != Pack::key(path)) continue;
                if (auto work = packer_.works_.find(file); work != packer_.works_.end()) {
                    for (auto& asset : work->second->assets)
                        if (asset.path == item.path && asset.type == type) return asset.fields;
                } else {
                    Pack pack(packer_.fileOf(record.bundle));
                    for (size_t i : pack.find(item.path))
                        if (pack.assets()[i].type == type) return pack.fields(i);
                }
            }
        return {};
    }

    std::vector<std::string> list(const std::string& folder) const override {
        std::vector<std::string> paths;
        for (auto& [file, record] : packer_.memory_.records) {
            if (record.items.empty() && file.starts_with(folder)) paths.push_back(file);
            for (auto& item : record.items)
                if (item.path.starts_with(folder)) paths.push_back(item.path);
        }
        return paths;
    }

private:
    const Packer& packer_;
};

void Packer::joinImported() {
    std::map<const Type*, std::vector<Work*>> kinds;
    for (auto& [file, work] : works_)
        if (auto importer = makeImporter(file)) kinds[&Type::of(*importer)].push_back(work.get());
    for (auto& [type, works] : kinds) {
        try {
            auto files = join(works);
            for (size_t i = 0; i < works.size(); ++i) {
                works[i]->add(std::move(files[i].result));
                remember(*works[i]);
            }
        } catch (const std::exception& error) {
            blame(works, error.what());
        }
    }
}

std::vector<engine::Importer::File> Packer::join(const std::vector<Work*>& works) const {
    std::vector<engine::Importer::File> files;
    for (Work* work : works) files.push_back({work->fullPath(), work->readText(work->file), {}});
    makeImporter(works[0]->file)->join(files, Content(*this));
    return files;
}

// The file with which the importer also fails when it is alone, or all of them.
void Packer::blame(const std::vector<Work*>& works, const std::string& failure) const {
    std::vector<Work*> guilty;
    for (Work* work : works) {
        try {
            join({work});
        } catch (const std::exception& error) {
            if (error.what() == failure) guilty.push_back(work);
        }
    }
    for (Work* work : guilty.empty() ? works : guilty) work->error(work->place(), failure);
}

// Each feature has a table of its own, the game one.
void Packer::joinTexts() {
    std::vector<std::string> head;
    std::map<std::string, Place> keys;
    for (auto& [file, stamp] : files_.all()) {
        if (!file.ends_with(".texts.csv")) continue;
        Bytes text = files_.read(file);
        Problems told; // when the file was packed
        Csv table({reinterpret_cast<const char*>(text.data()), text.size()}, files_.pathOf(file), told);
        for (auto& [place, cells] : table.rows)
            if (auto [other, isNew] = keys.emplace(cells[0], place); !isNew)
                problems.error(place,
                               "the key " + cells[0] + " stands in " + other->second.toText() + ", too");
        if (head.empty()) head = table.head;
        if (head != table.head)
            problems.error(Place(files_.pathOf(file), 1),
                           "tables of texts have the columns " + engine::Text::join(head, ","));
        // Without its head, which the first one has given.
        auto body = texts_.empty() ? text.begin() : std::ranges::find(text, '\n');
        texts_.insert(texts_.end(), body, text.end());
    }
    for (auto& [key, place] : keys) textKeys_.insert(key);
}

void Packer::findLinks() {
    Catalogue catalogue;
    for (auto& [file, record] : memory_.records)
        for (auto& item : record.items) catalogue.add(item, problems);
    auto find = [&](const std::string& bundle, const std::string& path, const Type& wanted) -> std::string {
        auto* item = catalogue.find(bundle, path, wanted);
        return !item ? "" : item->bundle == bundle ? item->path : item->bundle + ":" + item->path;
    };

    KnownNames names(catalogue);
    addRows(names);
    checkLiveEvents(files_, names, problems);
    checkSpecialOffers(files_, names, problems);
    checkChainOffers(files_, names, problems);
    checkKeys(files_, names, problems);

    Names changed; // files whose links mean something else now, or that name what is gone
    for (auto& [file, record] : memory_.records) {
        for (auto& [path, wanted, found] : record.links) {
            auto* type = Type::find(wanted);
            if (!type || find(record.bundle, path, *type) != found) changed.insert(file);
        }
        for (auto& [list, name] : record.names)
            if (!names.complaint(list, name).empty()) changed.insert(file);
    }
    pack(changed);

    for (auto& [file, work] : works_) {
        for (auto& [place, path, wanted] : work->links) {
            std::string found = find(work->bundle, path, *wanted);
            if (found.empty())
                work->error(place, "there is no " + wanted->name() + " " + path +
                                       catalogue.didYouMean(work->bundle, path, *wanted));
            memory_.records[file].links.push_back({path, wanted->name(), found});
        }
        for (auto& [place, list, name, isWish] : work->names) {
            std::string complaint = names.complaint(list, name);
            if (!complaint.empty())
                isWish ? problems.warning(place, complaint) : work->error(place, complaint);
            memory_.records[file].names.emplace(list, name);
        }
        for (auto& asset : work->assets)
            asset.fields.eachLink([&](AssetLink& link) {
                if (link.path.starts_with('#'))
                    link.path = memory_.records[file].links[std::stoul(link.path.substr(1))].found;
            });
    }
    checkFreeRewards(files_, names, problems);
    checkNightSky(files_, names, problems);
}

// Places of the game that have limits for films.
void Packer::addFilmPlaces(KnownNames& names) const {
    Problems told; // by the checks of live events
    Source parameters = Parameters::read(files_, told);
    auto* films = parameters.find("ads");
    if (!films) return;
    for (auto& place : films->listOf("validation"))
        if (auto* location = place.find("location")) names.add("film places", location->word);
}

// Named by their names or their ids.
void Packer::addReminders(KnownNames& names) const {
    const std::string file = "resources/NotificationsCollection.asset.yaml";
    if (!files_.has(file)) return;
    Problems told; // when the file was packed
    Source collection = readYaml(files_.readText(file), files_.pathOf(file), told);
    for (auto* list : {"pushNotifications", "randomPushNotifications"})
        for (auto& reminder : collection.listOf(list))
            for (auto* key : {"id", "name"})
                if (auto* name = reminder.find(key)) names.add("notifications", name->word);
}

// By the views of their models: those that the game's ElementLooks describe, or the file of that name.
void Packer::addPictures(KnownNames& names) const {
    const std::string looks = "resources/ElementLooks.asset.yaml", folder = "resources/blocks/";
    for (auto* chosenLater : {"randomBlock", "fireworkRandom"}) names.add("block pictures", chosenLater);
    for (auto& [file, stamp] : files_.all())
        if (file.starts_with(folder)) names.add("block pictures", fs::path(file).stem());
    if (!files_.has(looks)) return;
    Problems told; // when the file was packed
    Source source = readYaml(files_.readText(looks), files_.pathOf(looks), told);
    for (auto& look : source.listOf("looks"))
        for (auto& view : look.listOf("views")) names.add("block pictures", view.word);
}

void Packer::addRows(KnownNames& names) const {
    for (auto& [file, stamp] : files_.all()) {
        if (!file.starts_with("databases/") || !file.ends_with(".csv")) continue;
        Problems told; // when the database is packed
        Csv table(files_.readText(file), files_.pathOf(file), told);
        auto column = std::ranges::find(table.head, "name");
        if (column == table.head.end()) continue;
        auto folders = engine::Text::split(file, "/");
        for (auto& row : table.rows)
            names.addRow(folders[1], fs::path(file).stem(), row.cells[size_t(column - table.head.begin())]);
    }
    for (auto& key : textKeys_) names.add("texts", key);
    Names bundles;
    for (auto& [file, stamp] : files_.all()) {
        if (file.ends_with(".scene.yaml")) names.add("scene files", fs::path(file).stem().stem());
        bundles.insert(Work::bundleOf(files_, file));
    }
    for (auto& bundle : bundles) names.add("bundles", bundle);
    addFilmPlaces(names);
    addReminders(names);
    addPictures(names);
    // What the game's own kinds make of their files, which are packed each time.
    for (auto& [file, work] : works_) {
        for (auto& row : work->rows) names.addRow(row.database, row.table, row.cells["name"].text());
        for (auto& [list, name] : work->newNames) names.add(list, name);
    }
}

// What a bundle needs comes before it; the built-in assets are always there.
void Packer::findDependencies() {
    std::map<std::string, Names> direct;
    for (auto& [file, record] : memory_.records) {
        if (isDatabase(file) || record.bundle == builtIn) continue;
        direct[record.bundle];
        for (auto& link : record.links) {
            std::string other(AssetLink{link.found}.parts().first);
            bool isAlwaysOpen = other == builtIn || files_.portions.contains(other);
            if (!other.empty() && !isAlwaysOpen) direct[record.bundle].insert(other);
        }
    }
    for (auto& bundle : later_)
        if (!direct.contains(bundle))
            problems.error(Place(files_.pathOf("project.yaml")), "there is no bundle " + bundle);
    for (auto& [bundle, needs] : direct) {
        std::vector<std::string>& order = dependencies_[bundle];
        Names seen{bundle};
        auto add = [&](auto& self, const std::string& name) -> void {
            for (const std::string& next : direct[name]) {
                if (next == bundle)
                    problems.error(Place(files_.pathOf("bundles/" + bundle)),
                                   "needs " + name + ", which needs it");
                if (!seen.insert(next).second) continue;
                if (later_.contains(next) && !later_.contains(bundle))
                    problems.error(Place(files_.pathOf("bundles/" + bundle)),
                                   "needs " + next + ", which comes later");
                self(self, next);
                order.push_back(next);
            }
        };
        add(add, bundle);
    }
}

// To make a database anew, all its rows are needed.
void Packer::packFeeders() {
    Names feeding;
    for (auto& [file, record] : memory_.records)
        if (!works_.contains(file) &&
            std::ranges::any_of(record.databases, [&](auto& name) { return staleDatabases_.contains(name); }))
            feeding.insert(file);
    pack(feeding);
}

void Packer::packDatabases() {
    for (const std::string& folder : staleDatabases_) {
        if (files_.list(folder).empty()) continue;
        std::vector<engine::Importer::Row> rows;
        for (auto& [file, work] : works_)
            for (auto& row : work->rows)
                if ("databases/" + row.database + "/" == folder) rows.push_back(row);
        Work work(files_, problems, folder);
        packed.insert(folder);
        try {
            packDatabase(work, rows, databaseFile(folder) + ".new");
        } catch (const std::exception& error) {
            work.error(work.place(), error.what());
        }
        memory_.records[folder] = {"", work.uses, {}, {}, {}, {}, {}};
    }
}

void Packer::drawFaces() {
    Names names;
    std::string folder = target_ + "/" + facesFolder;
    for (auto& [file, stamp] : files_.all()) {
        bool isAvatar = file.starts_with(avatarsFolder) && file.ends_with(".svg");
        if (!isAvatar && !file.starts_with(facesFolder)) continue;
        fs::path from = files_.pathOf(file);
        fs::path to = folder + (isAvatar ? "avatar_" : "") + from.stem().string() + ".png";
        names.insert(to.filename());
        if (fs::exists(to) && fs::last_write_time(to) >= fs::last_write_time(from)) continue;
        try {
            int units = isAvatar ? avatarWidth : faceWidth;
            engine::Picture face = drawSvg(files_.read(file), double(faceWidth) / units).picture;
            if (face.width != faceWidth || face.height != faceWidth)
                throw engine::Error(engine::Text::format("a face is {0} units wide and high", units));
            engine::Bytes png = face.toPng();
            engine::Files::replace(to, {reinterpret_cast<const char*>(png.data()), png.size()});
        } catch (const engine::Error& error) {
            problems.error(Place(files_.pathOf(file)), error.what());
        }
    }
    if (!names.empty()) removeOthers(folder, names);
}

void Packer::packFilms() {
    for (auto& [file, stamp] : files_.all())
        if (file.starts_with("shipped/") && findPacking(file) == packVideo)
            packVideo(films_.emplace_back(files_, problems, file));
}

void Packer::writeBundles() {
    for (const std::string& bundle : staleBundles_)
        if (bundle != builtIn) writeBundle(bundle);
    if (!staleBundles_.empty() || !hasVersions()) writeBundle(builtIn); // it describes the others
}

void Packer::writeBundle(const std::string& bundle) {
    std::vector<std::string> sources;
    for (auto& [file, record] : memory_.records)
        if (!isDatabase(file) && record.bundle == bundle) sources.push_back(file);
    if (sources.empty() && bundle != builtIn) return; // removeOthers() takes it away
    std::optional<Pack> old;
    std::string target = fileOf(bundle);
    engine::PackWriter out(target, bundle);
    for (const std::string& source : sources) {
        if (auto work = works_.find(source); work != works_.end()) {
            for (auto& asset : work->second->assets) out.add(asset);
            continue;
        }
        if (!old) old.emplace(target);
        for (auto& item : memory_.records[source].items)
            for (size_t i : old->find(item.path))
                if (old->assets()[i].path == item.path && old->assets()[i].type == item.type)
                    out.copy(*old, i);
    }
    if (bundle == builtIn) {
        out.add({"BundlesSources.asset", "BundlesSources", describeBundles()});
        out.add({"PopupsList.asset", "PopupsList", listPopups()});
        for (auto& version : listVersions()) out.add(version);
        if (!texts_.empty()) out.add({"Localization.csv", "FileAsset", Data(), texts_});
    }
    out.finish();
    if (later_.contains(bundle))
        fs::rename(target, target_ + "/online/" + bundle + "_" + Pack(target).hash());
}

Data Packer::describeBundles() const {
    BundleDescriptions descriptions;
    for (auto& [name, dependencies] : dependencies_)
        descriptions.add(name, fileOf(name), later_.contains(name));
    for (auto& [name, packed] : packages_) {
        fs::remove(onlineFile(name));
        descriptions.addPackage(name, packed, target_ + "/online");
    }
    return descriptions.data();
}

Data Packer::listPopups() const {
    Data popups = Data::List();
    for (auto& [file, record] : memory_.records)
        for (auto& item : record.items) {
            std::string name = item.popup();
            if (name.empty()) continue;
            Bytes source = files_.read(file);
            std::string_view text(reinterpret_cast<const char*>(source.data()), source.size());
            bool showsWaiting = text.find("showLockGui: true") != text.npos;
            Data link =
                Data::Map{{"shortName", name}, {"fullPath", item.path}, {"assetBundleName", record.bundle}};
            popups.add(Data::Map{{"link", link}, {"showLockGui", showsWaiting}});
        }
    return Data::Map{{"popupsInfo", popups}};
}

// The game works on copies of these files, and takes one anew when its number is another.
std::vector<engine::PackedAsset> Packer::listVersions() const {
    auto version = [&](const std::string& file) {
        return game::StringTools::idOf(engine::Files::read(target_ + "/shipped/" + file).value_or(""));
    };
    return {{"DatabaseVersions.asset", "DatabaseVersions",
             Data::Map{{"GemsVersion", version("gems.sqlite")},
                       {"AdaptivityLvlsVersion", version("adaptivity_lvls.sqlite")}}},
            {"GameParametersVersion.asset", "GameParametersVersion",
             Data::Map{{"Version", version("parameters.json")}}}};
}

bool Packer::hasVersions() const {
    Pack pack(fileOf(builtIn));
    return std::ranges::all_of(listVersions(), [&](auto& version) {
        auto found = pack.find(version.path);
        return !found.empty() && pack.fields(found[0]) == version.fields;
    });
}

void Packer::writeManifest() {
    Names bundles{"manifest"}, online;
    Data list = Data::List();
    for (auto& [name, dependencies] : dependencies_) {
        (later_.contains(name) ? online : bundles).insert(fs::path(fileOf(name)).filename());
        Data names = Data::List();
        for (auto& other : dependencies) names.add(other);
        list.add(Data::Map{{"name", name},
                           {"size", fs::file_size(fileOf(name))},
                           {"hash", Pack(fileOf(name)).hash()},
                           {"dependencies", names}});
    }
    engine::PackWriter out(fileOf("manifest"), "manifest");
    out.add({"BundleManifest.asset", "BundleManifest", Data::Map{{"bundles", list}}});
    out.finish();
    for (auto& [name, packed] : packages_) online.insert(fs::path(onlineFile(name)).filename());
    removeOthers(target_ + "/bundles", bundles);
    removeOthers(target_ + "/online", online);
}

void Packer::copyShipped() {
    for (const std::string& folder : staleDatabases_)
        if (fs::exists(databaseFile(folder) + ".new"))
            fs::rename(databaseFile(folder) + ".new", databaseFile(folder));
    Names names, parts; // the latter are in a film
    for (const Work& film : films_) {
        for (auto& [file, stamp] : film.uses) parts.insert(file);
        names.insert(film.path.substr(8));
        fs::path to = target_ + "/" + film.path;
        const Bytes& bytes = film.assets[0].bytes;
        std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
        if (engine::Files::read(to) != text) engine::Files::replace(to, text);
    }
    for (auto& [file, record] : memory_.records)
        if (isDatabase(file)) names.insert(fs::path(databaseFile(file)).filename());
    for (auto& [file, stamp] : files_.all()) {
        if (!file.starts_with("shipped/") || file == Parameters::name || parts.contains(file)) continue;
        names.insert(file.substr(8));
        fs::path to = target_ + "/" + file;
        fs::create_directories(to.parent_path());
        fs::copy_file(files_.pathOf(file), to, fs::copy_options::update_existing);
    }
    if (std::string text = Parameters::join(files_); !text.empty()) {
        fs::path to = target_ + "/" + Parameters::name;
        if (engine::Files::read(to) != text) engine::Files::replace(to, text);
        names.insert(to.filename());
    }
    removeOthers(target_ + "/shipped", names);
}

void Packer::removeOthers(const std::string& folder, const Names& names) {
    std::vector<fs::path> gone;
    for (auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file() && !names.contains(fs::relative(entry.path(), folder).generic_string()))
            gone.push_back(entry.path());
    for (auto& file : gone) fs::remove(file);
}

}
