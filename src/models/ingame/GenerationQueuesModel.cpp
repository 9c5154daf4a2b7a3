#include "models/ingame/GenerationQueuesModel.h"

#include "models/ingame/InGameModel.h"

namespace game {

namespace {

std::vector<std::string> texts(const JSONNode& json) {
    std::vector<std::string> list;
    for (const JSONNode& one : json.Childs()) list.push_back(one.Value());
    return list;
}

}

GenerationQueuesModel::GenerationQueuesModel(const JSONNode& json) {
    if (!json.IsArray()) return;
    for (int i = 0; i < json.Count(); ++i) {
        JSONNode item = json[i];
        if (item.IsArray())
            elements.push_back({texts(item), i, GenerationQueueSettingsModel::UNKNOWN_ROW, 1, false});
        else if (item.ContainsKey("views") && item.ContainsKey("c") && item.ContainsKey("r"))
            elements.push_back({texts(item["views"]), item["c"].AsInt(), item["r"].AsInt(),
                                item["repeat"].AsInt(), item["show"].AsBool()});
    }
}

JSONArray GenerationQueuesModel::ToJson() const {
    JSONArray json;
    for (auto& element : elements) {
        if (element.views.empty()) continue;
        JSONClass item;
        item["c"] = std::to_string(element.column);
        item["r"] = std::to_string(element.row);
        item["repeat"] = std::to_string(element.repeat);
        item["show"] = element.show ? "True" : "False";
        JSONArray views;
        for (auto& view : element.views) views.Add(view);
        item["views"] = views;
        json.Add(item);
    }
    return json;
}

const GenerationQueueSettingsModel* GenerationQueuesModel::GetGenerationQueueSettings(int column,
                                                                                      int row) const {
    auto found =
        std::ranges::find_if(elements, [&](auto& one) { return one.column == column && one.row == row; });
    return found == elements.end() ? nullptr : &*found;
}

void GenerationQueuesModel::SetGenerationQueueSettings(const GenerationQueueSettingsModel& newSettings) {
    if (auto* known = GetGenerationQueueSettings(newSettings.column, newSettings.row))
        elements[known - elements.data()] = newSettings;
    else
        elements.push_back(newSettings);
}

void GenerationQueuesModel::Fix(const InGameModel& inGameModel) {
    std::set<int> generators;
    for (auto& cell : inGameModel.CellBank)
        if (std::dynamic_pointer_cast<BlockGeneratorCellModel>(cell)) generators.insert(cell->Id);
    int row = GenerationQueueSettingsModel::UNKNOWN_ROW;
    for (auto& position : inGameModel.CellPositionModels)
        if (std::ranges::any_of(position->CellStack, [&](int id) { return generators.contains(id); }))
            row = std::max(row, position->Row);
    for (auto& element : elements)
        if (element.row == GenerationQueueSettingsModel::UNKNOWN_ROW) element.row = row;
}

}
