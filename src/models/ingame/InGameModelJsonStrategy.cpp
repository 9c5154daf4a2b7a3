#include "models/ingame/InGameModelJsonStrategy.h"

#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "models/elements/EditorMaps.h"
#include "models/ingame/Places.h"

namespace game {

namespace {

// Marked positions: what goes wrong in one list doesn't spoil the level.
constexpr std::pair<const char*, std::vector<IntVector2> InGameModel::*> placeLists[] = {
    {"NoReshufflePos", &InGameModel::ReshuffleIgnoredPositions},
    {"MB", &InGameModel::MatchBlockingPositions},
    {"noSpawnPos", &InGameModel::BoostsNoSpawnPositions},
    {"voidPos", &InGameModel::VoidCells},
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
    for (auto& model : models) place(model);
    std::ranges::stable_sort(models, {}, place);
}

template<class Base> std::vector<std::shared_ptr<Base>> readBank(const JSONNode& level, const char* key) {
    JSONNode json = level[key];
    if (!json.IsArray()) throw JSONError(std::string(key) + " is no list");
    std::vector<std::shared_ptr<Base>> models;
    for (const JSONNode& record : json.Childs()) {
        const std::string& name = record["type"].Value();
        const engine::Type* type = EditorMaps::ClassOf<Base>(name);
        if (!type) throw JSONError(std::string(key) + ": there is no kind \"" + name + "\"");
        auto model = std::dynamic_pointer_cast<Base>(type->create<BaseModel>());
        model->FromJson(record);
        models.push_back(std::move(model));
    }
    group(models);
    return models;
}

template<class T> std::vector<std::shared_ptr<T>> readList(const JSONNode& json) {
    std::vector<std::shared_ptr<T>> models;
    for (const JSONNode& record : json.Childs()) {
        models.push_back(std::make_shared<T>());
        models.back()->FromJson(record);
    }
    return models;
}

template<class T> JSONArray writeList(std::vector<std::shared_ptr<T>> models) {
    group(models);
    JSONArray json;
    for (auto& model : models) json.Add(model->ToJson());
    return json;
}

template<class T> std::vector<T> readEach(const JSONNode& json) {
    std::vector<T> list;
    for (const JSONNode& record : json.Childs()) list.push_back(T(record));
    return list;
}
template<class T> JSONArray writeEach(const std::vector<T>& list) {
    JSONArray json;
    for (auto& one : list) json.Add(one.ToJson());
    return json;
}

void readPlaceLists(const JSONNode& json, InGameModel& model) {
    for (auto& [key, list] : placeLists) {
        for (const JSONNode& place : json[key].Childs()) {
            if (!place.IsArray()) {
                DebugConsole::Log(std::string("Wrong inGameModel json key ") + key, LogType::Error);
                break;
            }
            (model.*list).push_back({place[0].AsInt(), place[1].AsInt()});
        }
    }
}

// Two lists of groups: ids of cell positions, and ids of the blocks that may stand there.
void readRandomGroups(const JSONNode& json, InGameModel& model) {
    JSONNode positions = json[0], blocks = json[1];
    for (int group = 0; group < positions.Count(); ++group) {
        auto& places = model.RandomBlockPositions[group];
        for (const JSONNode& id : positions[group].Childs())
            if (auto position = InGameModel::ById(model.CellPositionModels, id.AsInt()))
                places.push_back({position->Column, position->Row});
    }
    for (int group = 0; group < blocks.Count(); ++group) {
        auto& ids = model.RandomBlockSettings[group];
        for (const JSONNode& id : blocks[group].Childs()) ids.push_back(id.AsInt());
    }
}

// Groups without positions are left out, and the later ones move up.
JSONArray writeRandomGroups(const InGameModel& model) {
    JSONArray positions, blocks;
    for (auto& [group, ids] : model.RandomBlockSettings) {
        auto places = model.RandomBlockPositions.find(group);
        if (places == model.RandomBlockPositions.end() || places->second.empty()) continue;
        std::vector<int> positionIds;
        for (IntVector2 place : places->second)
            if (auto position = model.GetCellPositionByCoordinates(place.x, place.y))
                positionIds.push_back(position->Id);
        positions.Add(ListJsonExtensions::ToJson(positionIds));
        blocks.Add(ListJsonExtensions::ToJson(ids));
    }
    JSONArray json;
    if (positions.Count() == 0) return json;
    json.Add(positions);
    json.Add(blocks);
    return json;
}

std::shared_ptr<InGameModel> read(const JSONNode& json) {
    auto model = std::make_shared<InGameModel>();
    model->FromJson(json);
    model->CellPositionModels = readList<CellPositionModel>(json["cellPositions"]);
    model->CellBank = readBank<CellModel>(json, "cellBank");
    model->BlockBank = readBank<BlockModel>(json, "blockBank");
    model->GameResourceModels = readBank<InGameResourceModel>(json, "inGameResources");
    model->WinConditionModels = readBank<WinConditionModel>(json, "winConditions");
    if (JSON::IsNull(json, "blockGenerationRulesBank"))
        model->GenerationRulesModels = {std::make_shared<GenerationRulesModel>()};
    else
        model->GenerationRulesModels = readList<GenerationRulesModel>(json["blockGenerationRulesBank"]);
    model->Hints = readEach<InGameHintModel>(json["hints"]);
    model->NewHints = readEach<InGameHintNewModel>(json["newHints"]);
    model->Events = readEach<InGameEventModel>(json["events"]);
    model->BearAreas = readEach<BearCellAreaModel>(json["bearAreas"]);
    if (!JSON::IsNull(json, "tunnel")) model->Tunnel = InGameTunnelModel(json["tunnel"]);
    if (!JSON::IsNull(json, "arisingModel")) {
        model->ArisingModel = std::make_shared<InGameArisingModel>();
        model->ArisingModel->FromJson(json["arisingModel"]);
    }
    if (!JSON::IsNull(json, "generationQueues"))
        model->Queues = GenerationQueuesModel(json["generationQueues"]);
    for (auto& belt : readList<InGameConveyerModel>(json["conveyers"]))
        if (std::ranges::none_of(model->Conveyers,
                                 [&](auto& other) { return other->conveyerName == belt->conveyerName; }))
            model->Conveyers.push_back(belt);
    for (IntVector2 place : readPlaces(json["spawnCellPos"]))
        model->SpawnCellPositions.push_back({place.x, place.y});
    readPlaceLists(json, *model);
    if (!JSON::IsNull(json, "AV")) model->adaptivityVersion = json["AV"].AsInt();
    if (!JSON::IsNull(json, "randGroups")) readRandomGroups(json["randGroups"], *model);
    model->Queues.Fix(*model);
    return model;
}

}

std::shared_ptr<InGameModel> InGameModelJsonStrategy::Read(const JSONNode& json) {
    try {
        return read(json);
    } catch (const std::exception& error) {
        DebugConsole::Log("the level can't be read: " + std::string(error.what()), LogType::Error);
        return nullptr;
    }
}

JSONClass InGameModelJsonStrategy::Write(const InGameModel& model) {
    JSONClass json = model.ToJson();
    json["difficultLevel"] = model.DifficultLevel();
    json["cellPositions"] = writeList(model.CellPositionModels);
    json["cellBank"] = writeList(model.CellBank);
    json["blockBank"] = writeList(model.BlockBank);
    json["inGameResources"] = writeList(model.GameResourceModels);
    json["winConditions"] = writeList(model.WinConditionModels);
    json["blockGenerationRulesBank"] = writeList(model.GenerationRulesModels);
    json["hints"] = writeEach(model.Hints);
    json["newHints"] = writeEach(model.NewHints);
    json["events"] = writeEach(model.Events);
    json["bearAreas"] = writeEach(model.BearAreas);
    if (model.Tunnel.IsValid()) json["tunnel"] = model.Tunnel.ToJson();
    if (model.ArisingModel) json["arisingModel"] = model.ArisingModel->ToJson();
    json["generationQueues"] = model.Queues.ToJson();
    json["conveyers"] = writeList(model.Conveyers);
    std::vector<IntVector2> spawnPlaces;
    for (auto& place : model.SpawnCellPositions) spawnPlaces.push_back({place.columm, place.row});
    if (!spawnPlaces.empty()) json["spawnCellPos"] = writePlaces(spawnPlaces);
    for (auto& [key, list] : placeLists)
        if (!(model.*list).empty()) json[key] = writePlaces(model.*list);
    if (model.adaptivityVersion > 0) json["AV"] = std::to_string(model.adaptivityVersion);
    if (JSONArray groups = writeRandomGroups(model); groups.Count() > 0) json["randGroups"] = groups;
    return json;
}

}
