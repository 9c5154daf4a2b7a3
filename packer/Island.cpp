// Fills in what the game has to know of the island's scenes before they are loaded: the names under which it keeps the
// player's things, and how far the story has brought each of them.
#include "engine/base/Text.h"
#include "packer/FieldWriter.h"
#include "packer/Kinds.h"
#include "packer/Tree.h"
#include "packer/Yaml.h"

namespace packer {

namespace {

constexpr const char* questFile = "resources/story/quests.asset.yaml";

struct Thing {
    const char* model;
    Place place;
    std::vector<std::string> states, looks;                        // the player chooses among the second
    std::vector<std::string> members;                              // of a group
    std::vector<std::pair<std::string, std::string>> reached = {}; // by which quest, in the story's order
};

class Island {
public:
    explicit Island(Work& work) : work_(work) {}

    // Gives the names, in the scene's order.
    std::vector<std::string> readScene(const std::string& file) {
        std::vector<std::string> names;
        readNode(*Tree::ofScene(work_, work_.readYaml(file)), names);
        for (auto& name : names)
            for (auto& member : things_.at(name).members) checkMember(name, member);
        return names;
    }

    void readQuests() {
        Source file = work_.readYaml(questFile);
        auto* quests = file.find("quests");
        if (!quests) return;
        for (const Source& quest : quests->list) {
            auto word = [&](const char* key) {
                auto* found = quest.find(key);
                return found ? found->word : "";
            };
            reach(quest.place, word("name"), word("thing"), word("state"));
            if (!word("alsoThing").empty())
                reach(quest.place, word("name"), word("alsoThing"), word("alsoState"));
        }
    }

    const char* model(const std::string& name) const { return things_.at(name).model; }

    // A thing may be ahead of its latest finished quest, never behind it.
    std::string patches() const {
        std::string text;
        for (auto& [name, thing] : things_)
            for (size_t i = 0; i < thing.reached.size(); i++) {
                std::vector<std::string> states;
                for (size_t later = i; later < thing.reached.size(); later++) addStates(thing, later, states);
                text += "  - {questName: " + thing.reached[i].first + ", isoObjectName: " + name +
                        ", questState: Abandoned, isoObjectStates: [" + engine::Text::join(states, ", ") +
                        "]}\n";
            }
        return text.empty() ? "patches: []" : "patches:\n" + text;
    }

private:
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
        auto* model = std::ranges::find_if(models, [&](auto& one) {
            const Type* base = Type::find(one.first);
            return type && base && type->isA(*base);
        });
        if (model == std::end(models)) return;
        Thing thing{model->second, node.place, {}, {}, {}};
        for (const Tree::Field& field : part.fields) {
            if (field.name == "name" && field.value.word != node.name)
                work_.error(field.place, node.name + " can't be saved as " + field.value.word);
            if (field.name == "stateList")
                for (const Source& state : field.value.list) readState(state, thing);
            if (field.name == "groupObjects")
                for (const Source& path : field.value.list)
                    thing.members.push_back(path.word.substr(path.word.rfind('/') + 1));
        }
        if (!things_.emplace(node.name, thing).second)
            return work_.error(node.place, "there are two things named " + node.name);
        names.push_back(node.name);
    }

    static void readState(const Source& state, Thing& thing) {
        auto* name = state.find("name");
        if (!name) return;
        thing.states.push_back(name->word);
        auto* isLook = state.find("isSelectableByPlayer");
        if (isLook && isLook->word == "true") thing.looks.push_back(name->word);
    }

    void checkMember(const std::string& name, const std::string& member) {
        Thing& group = things_.at(name);
        auto found = things_.find(member);
        if (found == things_.end()) return work_.error(group.place, name + " has no " + member);
        if (group.states.empty()) {
            group.states = found->second.states;
            group.looks = found->second.looks;
        }
        if (group.states != found->second.states)
            work_.error(found->second.place, member + " has other states than the rest of " + name);
    }

    void reach(const Place& place, const std::string& quest, const std::string& name,
               const std::string& state) {
        auto thing = things_.find(name);
        if (thing == things_.end())
            return work_.error(place, quest + " changes " + name + ", which isn't there");
        if (std::ranges::find(thing->second.states, state) == thing->second.states.end())
            return work_.error(place, quest + " wants " + name + " " + state + ", which has no such state");
        thing->second.reached.emplace_back(quest, state);
    }

    // Any look will do where one is wanted.
    static void addStates(const Thing& thing, size_t quest, std::vector<std::string>& states) {
        std::vector<std::string> some{thing.reached[quest].second};
        if (std::ranges::find(thing.looks, some[0]) != thing.looks.end())
            some.insert(some.end(), thing.looks.begin(), thing.looks.end());
        for (auto& state : some)
            if (std::ranges::find(states, state) == states.end()) states.push_back(state);
    }

    Work& work_;
    std::map<std::string, Thing> things_;
};

}

// The file names a scene for each location.
void packIsland(Work& work) {
    Source source = work.readYaml(work.file);
    auto* scenes = source.find("scenes");
    if (!scenes)
        return work.error(source.place, "the island's scenes are missing: scenes: {island: Scenes/Lobby}");
    Island island(work);
    std::string models = "locationCollections:\n";
    for (auto& [location, place, scene] : scenes->map) {
        std::string file = work.findFile(scene.word, ".scene.yaml");
        if (file.empty()) {
            work.error(place, "there is no scene " + scene.word);
            continue;
        }
        models += "  - locationName: " + location + "\n    models:\n";
        for (auto& name : island.readScene(file))
            models += "      - {name: " + name + ", type: " + island.model(name) + "}\n";
    }
    island.readQuests();
    auto add = [&](const std::string& path, const char* type, const std::string& text) {
        Source fields = readYaml(text, work.files.pathOf(work.file), work.problems);
        work.assets.push_back({path, type, FieldWriter(work).fields(fields, *work.findType(type))});
    };
    add(work.path, "IsoObjectsModelCollection", models);
    add("IsoObjectPatcher.asset", "IsoObjectPatcher", island.patches());
}

}
