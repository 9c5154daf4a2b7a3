/*
 * Reads, writes and looks up the queues of blocks that generator cells drop first. Reading accepts
 * an older form without rows, and writing produces the newer one. After an older level is read,
 * fix must run once the cell bank and positions are filled, since it takes the missing row from
 * them.
 */
#include "models/ingame/GenerationQueuesModel.h"

#include "models/ingame/InGameModel.h"

namespace game {

namespace {

std::vector<std::string> texts(const JSONNode& json) {
    std::vector<std::string> list;
    for (const JSONNode& one : json.childs()) list.push_back(one.value());
    return list;
}

}

// An item that is itself a list is the older form, where its index is the column: the second list
// belongs to column 1, with one repeat and nothing shown. An item of another shape is skipped but
// still counts towards the index.
GenerationQueuesModel::GenerationQueuesModel(const JSONNode& json) {
    if (!json.isArray()) return;
    for (int i = 0; i < json.count(); ++i) {
        JSONNode item = json[i];
        if (item.isArray())
            elements.push_back({texts(item), i, GenerationQueueSettingsModel::unknownRow, 1, false});
        else if (item.containsKey("views") && item.containsKey("c") && item.containsKey("r"))
            elements.push_back({texts(item["views"]), item["c"].asInt(), item["r"].asInt(),
                                item["repeat"].asInt(), item["show"].asBool()});
    }
}

JSONArray GenerationQueuesModel::toJson() const {
    JSONArray json;
    for (auto& element : elements) {
        if (element.views.empty()) continue;
        JSONClass item;
        item["c"] = std::to_string(element.column);
        item["r"] = std::to_string(element.row);
        item["repeat"] = std::to_string(element.repeat);
        item["show"] = element.show ? "True" : "False";
        JSONArray views;
        for (auto& view : element.views) views.add(view);
        item["views"] = views;
        json.add(item);
    }
    return json;
}

// The pointer leads into elements, so it holds only until that list grows or shrinks.
const GenerationQueueSettingsModel* GenerationQueuesModel::getGenerationQueueSettings(int column,
                                                                                      int row) const {
    auto found =
        std::ranges::find_if(elements, [&](auto& one) { return one.column == column && one.row == row; });
    return found == elements.end() ? nullptr : &*found;
}

void GenerationQueuesModel::setGenerationQueueSettings(const GenerationQueueSettingsModel& newSettings) {
    // The lookup gives a const pointer, so its distance from the start of the list serves as the
    // index to write to.
    if (auto* known = getGenerationQueueSettings(newSettings.column, newSettings.row))
        elements[known - elements.data()] = newSettings;
    else
        elements.push_back(newSettings);
}

void GenerationQueuesModel::fix(const InGameModel& inGameModel) {
    std::set<int> generators;
    for (auto& cell : inGameModel.cellBank)
        if (std::dynamic_pointer_cast<BlockGeneratorCellModel>(cell)) generators.insert(cell->id);
    // This starts at -1, so without a placed generator the queues stay unknown. With generators in
    // rows 2 and 7, each unknown row becomes 7.
    int row = GenerationQueueSettingsModel::unknownRow;
    for (auto& position : inGameModel.cellPositionModels)
        if (std::ranges::any_of(position->cellStack, [&](int id) { return generators.contains(id); }))
            row = std::max(row, position->row);
    for (auto& element : elements)
        if (element.row == GenerationQueueSettingsModel::unknownRow) element.row = row;
}

}
