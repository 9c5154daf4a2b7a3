/*
 * Builds a tree of nodes from parsed YAML, with the templates merged in. Reader::read makes a
 * node, from its template if it names one, and lay puts the node's own parts, children and
 * settings over that; both call each other down the tree. A template is itself read by read, so
 * templates can be nested. Mistakes are reported to Work and reading goes on, so one run can show
 * several.
 */
#include "packer/Tree.h"

#include "core/util/StringTools.h"
#include "packer/Doll.h"

namespace packer {

using Kind = Source::Kind;

struct Tree::Reader {
    Work& work;
    std::vector<std::string> opened; // the templates around the present place

    void error(const Tree& node, const Place& place, const std::string& text) {
        work.errorInTree(place, text, node.path());
    }

    // A null `top` means that this node is the top of its file, where paths with / start. If the
    // template can't be read, the node starts empty and still takes what is given here.
    std::unique_ptr<Tree> read(const Source& source, const Tree* parent, const Tree* top) {
        auto node = std::make_unique<Tree>();
        if (auto* use = source.find("use")) {
            if (auto used = readTemplate(*use)) node = std::move(used);
        } else if (source && !source.find("node")) {
            work.error(source.place, "a node starts with node: and its name, or with use: and a blueprint");
        }
        // The used template's top is this very object, moved and not copied, so the `parent` and
        // `top` pointers inside the template stay valid. Only its own place and parent are
        // replaced.
        node->place = source.place;
        node->parent = parent;
        lay(source, *node, top ? top : node.get());
        return node;
    }

    // Puts what is given over what the node has already from its template: each part over the next one of its
    // class, each child over that of its name. What finds no partner is added.
    void lay(const Source& source, Tree& node, const Tree* top) {
        static const std::set<std::string> settings{"layer",    "tag",      "active",
                                                    "position", "rotation", "scale"};
        // Only what came from the template can be a partner. Entries added below lie past these
        // counts, so two new parts of one class in the same list both stay.
        size_t oldParts = node.parts.size(), oldChildren = node.children.size();
        // Each old part takes one given part at most: with two of a class in the template and
        // three given, the first two are laid over them in order and the third is added.
        std::set<size_t> taken;
        for (auto& [key, place, value] : source.map) {
            if (key == "node" || key == "name") {
                node.name = value.word;
            } else if (settings.contains(key)) {
                // A setting replaces the template's value whole; nothing inside it is merged.
                node.settings[key] = value;
            } else if (key == "parts" && value.kind != Kind::Map) {
                for (const Source& given : value.list) {
                    Part part = readPart(given, node, top);
                    size_t old = 0;
                    while (old < oldParts && (node.parts[old].type != part.type || taken.contains(old)))
                        ++old;
                    if (old == oldParts)
                        node.parts.push_back(part);
                    else
                        layPart(part, node.parts[*taken.insert(old).first]);
                }
            } else if (key == "children" && value.kind != Kind::Map) {
                for (const Source& given : value.list) {
                    auto* name = given.find("node");
                    size_t old = 0;
                    while (old < oldChildren && !(name && node.children[old]->name == name->word)) ++old;
                    // A child without node: matches nothing and is added. An added child is read
                    // with this file's `top`, so its / paths start where those of its parent do.
                    if (old == oldChildren)
                        node.children.push_back(read(given, &node, top));
                    else
                        lay(given, *node.children[old], top);
                }
            } else if (key != "use") {
                error(node, place,
                      key == "parts" || key == "children" ? key + " is a list" : "a node has no " + key);
            }
        }
    }

    Part readPart(const Source& source, const Tree& node, const Tree* top) {
        // A bare word is a part without fields.
        if (source.kind == Kind::Word) return {source.word, source.place, {}};
        if (source.map.size() != 1) {
            error(node, source.place, "a part is a component's name, or a map from that to its fields");
            return {"", source.place, {}};
        }
        Part part{source.map[0].key, source.place, {}};
        const Source& fields = source.map[0].value;
        if (fields && fields.kind != Kind::Map)
            error(node, fields.place, "the fields of " + part.type + " are a map");
        // Each field keeps the top of the file it was written in, since one part can end up with
        // fields from several files.
        for (auto& [name, place, value] : fields.map) part.fields.push_back({name, place, value, top});
        return part;
    }

    static void layPart(const Part& given, Part& part) {
        // A given field replaces the old one of its name whole and goes to the end: volume laid
        // over volume, loop leaves loop, volume.
        for (const Field& field : given.fields) {
            std::erase_if(part.fields, [&](const Field& old) { return old.name == field.name; });
            part.fields.push_back(field);
        }
    }

    std::unique_ptr<Tree> readTemplate(const Source& path) {
        std::string file = work.findFile(path.word, ".blueprint.yaml");
        // A blueprint goes before a doll of the same path; the doll is looked for only when there
        // is no blueprint.
        if (std::string doll = file.empty() ? work.findFile(path.word, ".doll.svg") : ""; !doll.empty())
            return read(readDoll(work, doll), nullptr, nullptr);
        if (file.empty()) {
            work.error(path.place,
                       "there is no blueprint " + path.word +
                           game::StringTools::didYouMean(path.word, work.known(".blueprint.yaml")));
            return nullptr;
        }
        // `opened` holds the files being read from the outermost inwards. If A uses B and B uses
        // A, A is found here and the recursion ends. Using one template twice side by side is
        // fine, as each is taken off again after reading.
        if (std::find(opened.begin(), opened.end(), file) != opened.end()) {
            work.error(path.place, path.word + " uses itself");
            return nullptr;
        }
        opened.push_back(file);
        auto tree = read(work.readYaml(file), nullptr, nullptr);
        opened.pop_back();
        return tree;
    }
};

std::unique_ptr<Tree> Tree::ofBlueprint(Work& work, const Source& file) {
    // The blueprint's own file counts as open from the start, so that its using itself is noticed
    // at the first step.
    return Reader{work, {work.file}}.read(file, nullptr, nullptr);
}

std::unique_ptr<Tree> Tree::ofScene(Work& work, const Source& file) {
    auto top = std::make_unique<Tree>();
    // The top of a scene stands for no node: it gets no number, and its empty name drops out of
    // paths. It still serves as the `top` of the scene's nodes, so /Popup is a node directly in
    // the scene.
    top->isNode = false;
    for (auto& [key, place, value] : file.map) {
        if (key == "nodes")
            for (const Source& node : value.list)
                top->children.push_back(Reader{work, {}}.read(node, top.get(), top.get()));
        else if (key != "scene")
            work.error(place, "a scene has no " + key);
    }
    return top;
}

// Looks only at direct children; of several with one name the first wins.
const Tree* Tree::child(std::string_view name) const {
    for (auto& child : children)
        if (child->name == name) return child.get();
    return nullptr;
}

std::string Tree::path() const {
    // A parent with an empty path is left out, so a node in a scene is Popup and not /Popup.
    return parent && !parent->path().empty() ? parent->path() + "/" + name : name;
}

}
