// Teaches the packer a kind of content of the game's own. It finds every described class derived from this one, and
// gives it all files of its ending, wherever they lie in the content.
//
//   class LevelImporter : public Importer { … };
//   DESCRIBE(LevelImporter) { d.base<Importer>(); }
#pragma once

#include "engine/assets/PackedAsset.h"
#include "engine/base/Object.h"

namespace engine {

class Importer : public Object {
public:
    // A table of a shipped database, unless content/databases/<database>/<name>.csv is there.
    struct Table {
        std::string database, name, head; // as in such a file: "id:int,name"
    };
    // A line of such a table.
    struct Row {
        std::string database, table;
        Data cells; // a map by column; bytes are given as text
    };
    struct Problem {
        int line; // 0: the file as a whole
        std::string text;
    };
    // What a line names and has to be there, as for a field with the tag "names" (see Describe).
    struct Name {
        int line;
        std::string list, name; // "resources", "gold"
        bool isWish = false;    // it may be missing for a while: that is a warning
    };
    struct Result {
        std::vector<PackedAsset> assets;
        std::vector<Row> rows;
        std::vector<Name> names;
        std::vector<std::pair<std::string, std::string>> newNames; // that others can use: list and name
        std::vector<Problem> errors, warnings;
    };

    struct File {
        std::string path, text;
        Result result; // so far
    };
    // What the rest of the content has.
    class Content {
    public:
        virtual ~Content() = default;
        // The packed fields of an asset; nothing when there is none. Its links aren't resolved yet.
        virtual Data find(const std::string& path, const std::string& type) const = 0;
        // Paths of all assets in it, and of files that become something else.
        virtual std::vector<std::string> list(const std::string& folder) const = 0;
    };

    // What the names of its files end in, such as ".level".
    virtual std::vector<std::string> endings() const = 0;
    // Those that its rows are for and nobody writes by hand.
    virtual std::vector<Table> tables() const { return {}; }
    // `path`: where the file lies, as an asset's path.
    virtual Result read(const std::string& path, const std::string& text) = 0;
    // Then, once for all its files: for what shows only when they are seen together, or beside other content. Adds to
    // their results.
    virtual void join(std::vector<File>&, const Content&) {}
};

}
