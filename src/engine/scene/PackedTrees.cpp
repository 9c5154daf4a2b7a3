/*
 * Finds scenes packed in bundles, reads them ahead on a worker and builds their nodes, and teaches
 * the asset system to handle packed node trees. A search yields two things: a job that is already
 * reading, and an open function that later makes the builder for the roots. A scene prepared in
 * advance waits in one shared slot until a search for the same name takes it out. Assets already
 * in memory are left out of the reading and held by reference meanwhile.
 */
#include "engine/scene/PackedTrees.h"

#include "engine/assets/AssetKind.h"
#include "engine/assets/AssetTable.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/ReadAhead.h"
#include "engine/base/Guard.h"
#include "engine/base/Workers.h"
#include "engine/scene/TreeReader.h"
#include "engine/scene/World.h"

#include <filesystem>

namespace engine {

namespace {

class Blueprints : public AssetKind {
public:
    Blueprints() : AssetKind("SceneNode") {}

private:
    Object* read(const Data& data, Bundle& home, const Made& made) const override {
        TreeReader reader(home);
        SceneNode* top = reader.make(data);
        // The top node is reported before fill() runs, so it is already known while the fields of
        // the tree are being filled.
        made(*top);
        reader.fill();
        return top;
    }

    // Lets a tree be asked for as one of the components on its top node: the first that fits is
    // returned, or null.
    Object* as(Object& asset, const Type& wanted) const override {
        for (auto& part : static_cast<SceneNode&>(asset).getAll<Scriptlet>())
            if (Type::of(*part).isA(wanted)) return part.get();
        return nullptr;
    }

    // The references inside the tree don't count.
    bool isUsed(const Object& asset) const override {
        std::set<const Object*> tree;
        auto collect = [&](auto& self, SceneNode& node) -> void {
            tree.insert(&node);
            for (auto& part : node.getAll<Scriptlet>()) tree.insert(part.get());
            for (int i = 0; i < node.childCount(); ++i) self(self, *node.child(i));
        };
        collect(collect, const_cast<SceneNode&>(static_cast<const SceneNode&>(asset)));
        // The handles are summed before the fields are read, so that copies made while reading
        // can't enter the sum. If a tree has 5 handles and its own fields hold all 5, it is
        // unused; a sixth held elsewhere makes it used.
        int handles = 0, inside = 0;
        for (const Object* object : tree) handles += object->record()->handles();
        for (const Object* object : tree) {
            const Described* owner = object;
            for (const Field* field : Type::of(*object).fields()) {
                if (!field->type().holdsReferences) continue;
                std::unique_ptr<void, void (*)(void*)> value(field->type().make(), field->type().free);
                field->read(owner, value.get());
                inside += countInside(field->type(), value.get(), tree);
            }
        }
        return handles > inside;
    }

    // Counts references into the tree held by one value, going down through the fields of records
    // and the elements of containers. Types without references are cut off at once.
    static int countInside(const FieldType& type, void* place, const std::set<const Object*>& tree) {
        if (!type.holdsReferences) return 0;
        if (type.kind == FieldKind::Reference) return tree.contains(type.target(place));
        int inside = 0;
        if (type.kind == FieldKind::Record)
            for (const Field* field : type.type().fields())
                if (void* value = field->place(place)) inside += countInside(field->type(), value, tree);
        if (type.element)
            for (size_t i = 0; i < type.count(place); ++i)
                inside += countInside(*type.element, type.at(place, i), tree);
        return inside;
    }

    void end(Object& asset) const override { destroyNow(&asset); }
};

const Blueprints blueprints;

}

namespace {

// Throws when the scene is damaged.
Scenes::Builder openScene(std::shared_ptr<ReadAhead> ahead, Ref<Bundle> bundle, size_t asset) {
    ReadAhead::Use use(*ahead);
    auto scene = std::make_shared<Data>(ReadAhead::take(*bundle->pack(), asset).fields);
    return [ahead, bundle, scene] {
        // The builder runs after openScene() has returned, when the use above has ended, so it
        // needs its own.
        ReadAhead::Use use(*ahead);
        TreeReader reader(*bundle);
        std::vector<SceneNode*> roots;
        // All roots are made first, and one fill() then serves them together.
        for (const Data& node : (*scene)["nodes"].list()) roots.push_back(reader.make(node));
        reader.fill();
        return roots;
    };
}

}

namespace {

struct {
    std::string name;
    Scenes::Found scene;
} prepared;

}

void preparePackedScene(const std::string& name) {
    // Preparing the same name twice takes the earlier result out of the slot and puts it back, so
    // reading isn't begun again.
    Scenes::Found scene = findPackedScene(name);
    prepared = {name, std::move(scene)};
}

Scenes::Found findPackedScene(const std::string& name) {
    // Its bundle may have been opened only since then.
    if (!name.empty() && prepared.name == name && prepared.scene.open)
        return std::exchange(prepared, {}).scene;
    for (auto& bundle : Bundle::all())
        for (size_t i = 0; i < bundle->pack()->assets().size(); ++i) {
            // Only the bare file name counts: "levels/Cave.scene" is found as "Cave". The first
            // match in the order of the bundles wins.
            auto& asset = bundle->pack()->assets()[i];
            if (asset.type != "Scene" || std::filesystem::path(asset.path).stem() != name) continue;
            // What is in memory needn't be read, and stays until the scene is there.
            auto kept = std::make_shared<std::unordered_map<std::string, Ref<Object>>>(AssetTable::all());
            ReadAhead::Places loaded;
            for (auto& [place, known] : *kept) loaded.insert(place);
            auto ahead = std::make_shared<ReadAhead>(Bundle::packs(), std::move(loaded));
            auto open = [ahead, kept, bundle, i] {
                Scenes::Builder build;
                // When the scene is damaged, build stays empty and the caller gets a builder that
                // can't be called.
                guarded([&] { build = openScene(ahead, bundle, i); });
                return build;
            };
            // The path is copied because the job may still be running after this function has
            // returned.
            auto read = [ahead, pack = bundle->pack(), path = std::string(asset.path)] {
                ahead->read(pack, path);
            };
            return {open, Workers::run(read, {[] {}})}; // open() tells what is damaged
        }
    return {};
}

}
