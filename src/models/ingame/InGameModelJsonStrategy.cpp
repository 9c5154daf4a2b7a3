/*
 * Turns a level's JSON into a model and a model back into JSON. Reading and the self-test share
 * readBoard, which throws on a bank it can't understand; read turns that into a log entry and
 * null, while faultOf hands the text back to its caller. The model's own fromJson and toJson go
 * first, then the banks, lists and optional parts are laid over that by key, so a key added to one
 * direction needs its twin in the other. The queues are fixed last, since that step is given the
 * whole model.
 */
#include "models/ingame/InGameModelJsonStrategy.h"

#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "models/elements/EditorMaps.h"
#include "models/ingame/Places.h"

namespace game {

namespace {

// Marked positions: what goes wrong in one list doesn't spoil the level.
constexpr std::pair<const char*, std::vector<IntVector2> InGameModel::*> placeLists[] = {
    {"NoReshufflePos", &InGameModel::reshuffleIgnoredPositions},
    {"MB", &InGameModel::matchBlockingPositions},
    {"noSpawnPos", &InGameModel::boostsNoSpawnPositions},
    {"voidPos", &InGameModel::voidCells},
};

// Groups elements by their class, in the order in which the classes appear.
template<class T> void group(std::vector<std::shared_ptr<T>>& models) {
    std::vector<const std::type_info*> classes;
    auto place = [&](const std::shared_ptr<T>& model) {
        const T& object = *model;
        auto found = std::ranges::find_if(classes, [&](auto* one) { return *one == typeid(object); });
        if (found == classes.end()) return classes.push_back(&typeid(object)), classes.size() - 1;
        return size_t(found - classes.begin());
    };
    // This pass settles the order of the classes before the sort starts, so that there place
    // merely looks numbers up. Without it the sort would number classes in the order of its own
    // comparisons. A, B, A, C get 0, 1, 0, 2 and come out as A, A, B, C.
    for (auto& model : models) place(model);
    std::ranges::stable_sort(models, {}, place);
}

// The "type" of a record picks its class through EditorMaps, then the new element reads the rest
// itself. One unknown kind throws and so costs the whole level, unlike a bad entry in the place
// lists.
template<class Base> std::vector<std::shared_ptr<Base>> readBank(const JSONNode& level, const char* key) {
    JSONNode json = level[key];
    if (!json.isArray()) throw JSONError(std::string(key) + " is no list");
    std::vector<std::shared_ptr<Base>> models;
    for (const JSONNode& record : json.childs()) {
        const std::string& name = record["type"].value();
        const engine::Type* type = EditorMaps::classOf<Base>(name);
        if (!type) throw JSONError(std::string(key) + ": there is no kind \"" + name + "\"");
        auto model = std::dynamic_pointer_cast<Base>(type->create<BaseModel>());
        model->fromJson(record);
        models.push_back(std::move(model));
    }
    group(models);
    return models;
}

// For lists of a single class, so no type is looked up and nothing here refuses a node that is no
// list.
template<class T> std::vector<std::shared_ptr<T>> readList(const JSONNode& json) {
    std::vector<std::shared_ptr<T>> models;
    for (const JSONNode& record : json.childs()) {
        models.push_back(std::make_shared<T>());
        models.back()->fromJson(record);
    }
    return models;
}

// Takes the list by value: grouping reorders this copy of the pointers, and the model that is
// being written keeps its order.
template<class T> JSONArray writeList(std::vector<std::shared_ptr<T>> models) {
    group(models);
    JSONArray json;
    for (auto& model : models) json.add(model->toJson());
    return json;
}

template<class T> std::vector<T> readEach(const JSONNode& json) {
    std::vector<T> list;
    for (const JSONNode& record : json.childs()) list.push_back(T(record));
    return list;
}
template<class T> JSONArray writeEach(const std::vector<T>& list) {
    JSONArray json;
    for (auto& one : list) json.add(one.toJson());
    return json;
}

void readPlaceLists(const JSONNode& json, InGameModel& model) {
    for (auto& [key, list] : placeLists) {
        for (const JSONNode& place : json[key].childs()) {
            // A bad entry ends its own list, and what was read before it stays: [[1,2],5,[3,4]]
            // gives just (1,2). The other lists are read as usual.
            if (!place.isArray()) {
                DebugConsole::log(std::string("Wrong inGameModel json key ") + key, LogType::Error);
                break;
            }
            (model.*list).push_back({place[0].asInt(), place[1].asInt()});
        }
    }
}

// Two lists of groups: ids of cell positions, and ids of the blocks that may stand there.
void readRandomGroups(const JSONNode& json, InGameModel& model) {
    // A group's number is its index in both lists. Ids of positions are turned into columns and
    // rows here, and an id without a position is dropped; ids of blocks are kept as they are,
    // without a look into the bank.
    JSONNode positions = json[0], blocks = json[1];
    for (int group = 0; group < positions.count(); ++group) {
        auto& places = model.randomBlockPositions[group];
        for (const JSONNode& id : positions[group].childs())
            if (auto position = InGameModel::byId(model.cellPositionModels, id.asInt()))
                places.push_back({position->column, position->row});
    }
    for (int group = 0; group < blocks.count(); ++group) {
        auto& ids = model.randomBlockSettings[group];
        for (const JSONNode& id : blocks[group].childs()) ids.push_back(id.asInt());
    }
}

// Groups without positions are left out, and the later ones move up.
JSONArray writeRandomGroups(const InGameModel& model) {
    JSONArray positions, blocks;
    for (auto& [group, ids] : model.randomBlockSettings) {
        auto places = model.randomBlockPositions.find(group);
        if (places == model.randomBlockPositions.end() || places->second.empty()) continue;
        std::vector<int> positionIds;
        for (IntVector2 place : places->second)
            if (auto position = model.getCellPositionByCoordinates(place.x, place.y))
                positionIds.push_back(position->id);
        // Both lists grow together, so that the same index means the same group in each when they
        // are read again.
        positions.add(ListJsonExtensions::toJson(positionIds));
        blocks.add(ListJsonExtensions::toJson(ids));
    }
    JSONArray json;
    // An empty array, and not a pair of empty lists, tells write to leave the key out.
    if (positions.count() == 0) return json;
    json.add(positions);
    json.add(blocks);
    return json;
}

std::shared_ptr<InGameModel> readBoard(const JSONNode& json) {
    auto model = std::make_shared<InGameModel>();
    model->fromJson(json);
    model->cellPositionModels = readList<CellPositionModel>(json["cellPositions"]);
    model->cellBank = readBank<CellModel>(json, "cellBank");
    model->blockBank = readBank<BlockModel>(json, "blockBank");
    model->gameResourceModels = readBank<InGameResourceModel>(json, "inGameResources");
    model->winConditionModels = readBank<WinConditionModel>(json, "winConditions");
    // A level without this key gets one default set of rules, whereas an empty list in the JSON
    // stays empty.
    if (JSON::isNull(json, "blockGenerationRulesBank"))
        model->generationRulesModels = {std::make_shared<GenerationRulesModel>()};
    else
        model->generationRulesModels = readList<GenerationRulesModel>(json["blockGenerationRulesBank"]);
    model->hints = readEach<InGameHintModel>(json["hints"]);
    model->newHints = readEach<InGameHintNewModel>(json["newHints"]);
    model->events = readEach<InGameEventModel>(json["events"]);
    model->bearAreas = readEach<BearCellAreaModel>(json["bearAreas"]);
    if (!JSON::isNull(json, "tunnel")) model->tunnel = InGameTunnelModel(json["tunnel"]);
    if (!JSON::isNull(json, "arisingModel")) {
        model->arisingModel = std::make_shared<InGameArisingModel>();
        model->arisingModel->fromJson(json["arisingModel"]);
    }
    if (!JSON::isNull(json, "generationQueues"))
        model->queues = GenerationQueuesModel(json["generationQueues"]);
    // Of belts that share a name the first one read is kept.
    for (auto& belt : readList<InGameConveyerModel>(json["conveyers"]))
        if (std::ranges::none_of(model->conveyers,
                                 [&](auto& other) { return other->conveyerName == belt->conveyerName; }))
            model->conveyers.push_back(belt);
    for (IntVector2 place : readPlaces(json["spawnCellPos"]))
        model->spawnCellPositions.push_back({place.x, place.y});
    readPlaceLists(json, *model);
    if (!JSON::isNull(json, "AV")) model->adaptivityVersion = json["AV"].asInt();
    if (!JSON::isNull(json, "randGroups")) readRandomGroups(json["randGroups"], *model);
    model->queues.fix(*model);
    return model;
}

}

std::shared_ptr<InGameModel> InGameModelJsonStrategy::read(const JSONNode& json) {
    try {
        return readBoard(json);
    } catch (const std::exception& error) {
        DebugConsole::log("the level can't be read: " + std::string(error.what()), LogType::Error);
        return nullptr;
    }
}

std::string InGameModelJsonStrategy::faultOf(const InGameModel& model) {
    try {
        // Goes through the printed text, so printing and parsing are tried as well. The board that
        // comes out is dropped: an exception is what counts as a fault, no values are compared.
        readBoard(JSONNode::parse(write(model).toString()));
        return "";
    } catch (const std::exception& error) {
        return error.what();
    }
}

JSONClass InGameModelJsonStrategy::write(const InGameModel& model) {
    JSONClass json = model.toJson();
    json["difficultLevel"] = model.difficultLevel();
    json["cellPositions"] = writeList(model.cellPositionModels);
    json["cellBank"] = writeList(model.cellBank);
    json["blockBank"] = writeList(model.blockBank);
    json["inGameResources"] = writeList(model.gameResourceModels);
    json["winConditions"] = writeList(model.winConditionModels);
    json["blockGenerationRulesBank"] = writeList(model.generationRulesModels);
    json["hints"] = writeEach(model.hints);
    json["newHints"] = writeEach(model.newHints);
    json["events"] = writeEach(model.events);
    json["bearAreas"] = writeEach(model.bearAreas);
    // From here on a part that is unset or empty leaves no key behind, and readBoard then keeps
    // the model's default. The queues and the belts are the exception and are written in any case.
    // A version of 0 or less counts as unset.
    if (model.tunnel.isValid()) json["tunnel"] = model.tunnel.toJson();
    if (model.arisingModel) json["arisingModel"] = model.arisingModel->toJson();
    json["generationQueues"] = model.queues.toJson();
    json["conveyers"] = writeList(model.conveyers);
    std::vector<IntVector2> spawnPlaces;
    for (auto& place : model.spawnCellPositions) spawnPlaces.push_back({place.columm, place.row});
    if (!spawnPlaces.empty()) json["spawnCellPos"] = writePlaces(spawnPlaces);
    for (auto& [key, list] : placeLists)
        if (!(model.*list).empty()) json[key] = writePlaces(model.*list);
    if (model.adaptivityVersion > 0) json["AV"] = std::to_string(model.adaptivityVersion);
    if (JSONArray groups = writeRandomGroups(model); groups.count() > 0) json["randGroups"] = groups;
    return json;
}

}
