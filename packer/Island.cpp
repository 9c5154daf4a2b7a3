// Fills in what the game has to know of the island's scenes before they are loaded: the names under which it keeps the
// player's things.
#include "engine/base/Text.h"
#include "packer/FieldWriter.h"
#include "packer/Kinds.h"
#include "packer/Tree.h"
#include "packer/Yaml.h"

namespace packer {

namespace {

// What is remembered of a node that the game saves: its model in the collection, where to report
// it, and what checkMember compares.
struct Thing {
    const char* model;
    Place place;
    std::vector<std::string> states, members; // the second of a group
};

// Gathers the saved things of the scenes, one readScene after another. The things stay from scene
// to scene, so a name may stand for just one of them in all scenes together.
class Island {
public:
    explicit Island(Work& work) : work_(work) {}

    // Gives the names, in the scene's order.
    std::vector<std::string> readScene(const std::string& file, const std::string& people) {
        std::vector<std::string> names;
        readNode(*Tree::ofScene(work_, work_.readYaml(file)), names);
        if (!people.empty()) readNode(*Tree::ofBlueprint(work_, work_.readYaml(people)), names);
        // Waits until scene and people are both read, since a group may name a thing that comes
        // after it.
        for (auto& name : names)
            for (auto& member : things_.at(name).members) checkMember(name, member);
        return names;
    }

    // Takes names that readScene gave; `at` throws for others.
    const char* model(const std::string& name) const { return things_.at(name).model; }

private:
    // A node comes before its children, which gives the names their order.
    void readNode(const Tree& node, std::vector<std::string>& names) {
        for (const Tree::Part& part : node.parts) readPart(node, part, names);
        for (auto& child : node.children) readNode(*child, names);
    }

    void readPart(const Tree& node, const Tree::Part& part, std::vector<std::string>& names) {
        static constexpr std::pair<const char*, const char*> models[] = {
            {"CompositeIsoStaticObject", "composite_iso_static"},
            {"BackgroundObject", "background_object"},
            {"IsoAlive", "iso_alive"},
            {"IsoFieldObject", "iso_static"}};
        const Type* type = work_.findType(part.type);
        // The first row that fits wins, so a class that descends from two of these bases gets the
        // model of the upper one. Their order matters.
        auto* model = std::ranges::find_if(models, [&](auto& one) {
            const Type* base = Type::find(one.first);
            return type && base && type->isA(*base);
        });
        // Other parts aren't saved and leave no trace in the collection.
        if (model == std::end(models)) return;
        Thing thing{model->second, node.place, {}, {}};
        for (const Tree::Field& field : part.fields) {
            // The collection is written with the node's name, so a `name` field that differs would
            // part the object from its entry. A part without that field passes.
            if (field.name == "name" && field.value.word != node.name)
                work_.error(field.place, node.name + " can't be saved as " + field.value.word);
            if (field.name == "stateList")
                for (const Source& state : field.value.list)
                    if (auto* name = state.find("name")) thing.states.push_back(name->word);
            // Members are given as paths, but things are known by node name: "Beach/Huts/hut1"
            // becomes "hut1". Without a slash rfind gives npos, which plus 1 is 0, and the whole
            // word stays.
            if (field.name == "groupObjects")
                for (const Source& path : field.value.list)
                    thing.members.push_back(path.word.substr(path.word.rfind('/') + 1));
        }
        // The first one stays and the name isn't listed again. A node with two parts of these
        // kinds is reported here too.
        if (!things_.emplace(node.name, thing).second)
            return work_.error(node.place, "there are two things named " + node.name);
        names.push_back(node.name);
    }

    void checkMember(const std::string& name, const std::string& member) {
        Thing& group = things_.at(name);
        auto found = things_.find(member);
        if (found == things_.end()) return work_.error(group.place, name + " has no " + member);
        // A group that has no states of its own takes those of its first member, and later members
        // are measured against them. The order of the states counts as well: "new, built" differs
        // from "built, new".
        if (group.states.empty()) group.states = found->second.states;
        if (group.states != found->second.states)
            work_.error(found->second.place, member + " has other states than the rest of " + name);
    }

    Work& work_;
    std::map<std::string, Thing> things_;
};

}

// The file names a scene for each location, and the blueprint of those who come into it.
void packIsland(Work& work) {
    Source source = work.readYaml(work.file);
    auto* scenes = source.find("scenes");
    if (!scenes)
        return work.error(source.place, "the island's scenes are missing: scenes: {island: Scenes/Lobby}");
    Island island(work);
    auto* blueprint = source.find("people");
    // An empty path means no people, and readScene then leaves them out.
    std::string people = blueprint ? work.findFile(blueprint->word, ".blueprint.yaml") : "";
    if (blueprint && people.empty()) work.error(blueprint->place, "there is no blueprint " + blueprint->word);
    // The collection is put together as YAML text and read back below, so that FieldWriter can
    // treat it like one written by hand. An entry looks like "- {name: hut1, type: iso_static}".
    std::string models = "locationCollections:\n";
    for (auto& [location, place, scene] : scenes->map) {
        std::string file = work.findFile(scene.word, ".scene.yaml");
        if (file.empty()) {
            work.error(place, "there is no scene " + scene.word);
            // The other locations are still read, so that their errors are told in the same run.
            continue;
        }
        models += "  - locationName: " + location + "\n    models:\n";
        for (auto& name : island.readScene(file, people))
            models += "      - {name: " + name + ", type: " + island.model(name) + "}\n";
    }
    // The island's own file is given as the source of this text, so problems with it are reported
    // there.
    Source fields = readYaml(models, work.files.pathOf(work.file), work.problems);
    constexpr const char* type = "IsoObjectsModelCollection";
    work.assets.push_back({work.path, type, FieldWriter(work).fields(fields, *work.findType(type))});
}

}
