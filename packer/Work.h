// One authored file on its way into a bundle: what it is, what it needs, and what came out of it.
#pragma once

#include "engine/assets/Importer.h"
#include "engine/base/Type.h"
#include "packer/Files.h"
#include "packer/Problems.h"

namespace packer {

using engine::Bytes;
using engine::Data;
using engine::Type;

// A link that an author wrote. What it means is found out when all assets are known.
struct Link {
    Place place;
    std::string path;
    const Type* wanted;
};

// The name of something that has to be there, such as the resource "gold". See KnownNames.
struct Name {
    Place place;
    std::string list, name;
    bool isWish = false; // it may be missing for a while
};

class Work {
public:
    Work(const Files& files, Problems& problems, std::string file);

    const Files& files;
    Problems& problems;
    std::string file;   // "bundles/popups/Assets/Win.blueprint.yaml"
    std::string bundle; // "popups"
    std::string path;   // "Assets/Win.blueprint"

    std::vector<engine::PackedAsset> assets;
    std::vector<engine::Importer::Row> rows;
    std::vector<Link> links; // the assets bear "#" and their number until they are resolved
    std::vector<Name> names;
    std::vector<std::pair<std::string, std::string>> newNames; // by list
    std::map<std::string, uint64_t> uses;  // files with their stamps: a change of one makes the work stale
    std::map<std::string, uint64_t> types; // so does a change of a class

    static std::string bundleOf(const Files& files, const std::string& file);
    std::string fullPath() const { // with the bundle, unless it is built in
        return file.starts_with("bundles/") ? bundle + ":" + path : path;
    }

    Place place(int line = 0) const { return Place(files.pathOf(file), line); }
    void error(const Place& place, std::string_view text) const { problems.error(place, text); }
    // `path`: of the node that is meant. What is wrong in a template is told when that itself is packed.
    void errorInTree(const Place& place, std::string_view text, std::string_view path) const {
        if (place.file() == files.pathOf(file)) problems.error(place, text, path);
    }

    void add(engine::Importer::Result result);

    Bytes read(const std::string& file);
    std::string readText(const std::string& file);
    Source readYaml(const std::string& file); // nothing when there is no such file
    // The work's own file. What it gives under `key` has to be its name.
    Source readOwn(const std::string& key);
    std::vector<std::string> list(const std::string& folder); // the files in it; the name ends with /

    // The file that makes an asset, as findType() a dependency; empty: there is none. The path starts in the own bundle
    // or among the built-in assets, or names a bundle: "popups:Assets/Win".
    std::string findFile(const std::string& path, std::string_view ending);
    // The paths that it would find, without another bundle's name.
    std::vector<std::string> known(std::string_view ending) const;
    bool hasSound(const std::string& shortName);      // an effect, or a piece of music
    const Type* findType(const std::string& name);    // and depends on it; null: there is none
    static uint64_t typeSum(const std::string& name); // changes with all that data can name in a class
    Data link(const Source& path, const Type& wanted);
};

}
