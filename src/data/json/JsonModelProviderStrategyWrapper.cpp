#include "data/json/JsonModelProviderStrategyWrapper.h"

#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"

namespace game {

namespace {

using Place = JsonModelProviderStrategyWrapper::Place;

JSONNode parse(const Value& inputData) {
    if (inputData.is<JSONNode>()) return inputData.as<JSONNode>();
    if (!inputData.is<std::string>()) throw Error("data is not string or json!");
    std::string text = inputData.as<std::string>();
    JSONNode root = JSONNode::parse(text);
    if (root == nullptr) throw Error("JSON.Parse() return null!");
    return root;
}

std::vector<std::string> stepsOf(const Place& place) {
    return place.path.empty() ? std::vector<std::string>() : Text::split(place.path, ".");
}

// Nothing when there is none of the right kind.
JSONNode getJsonNode(JSONNode node, const Place& place) {
    for (auto& step : stepsOf(place)) {
        if (JSON::isNull(node, step)) return {};
        node = node[step];
    }
    if (node.isArray() == place.isArray) return node;
    DebugConsole::log("json type validation has failed!", LogType::Error);
    return {};
}

JSONNode createJsonNode(JSONNode node, const Place& place) {
    auto steps = stepsOf(place);
    for (size_t i = 0; i < steps.size(); i++) {
        bool isArray = place.isArray && i + 1 == steps.size();
        if (JSON::isNull(node, steps[i]))
            node[steps[i]] = isArray ? JSONNode(JSONArray()) : JSONNode(JSONClass());
        node = node[steps[i]];
    }
    if (node.isArray() != place.isArray) throw Error("json type validation has failed!");
    return node;
}

}

std::vector<const Type*> JsonModelProviderStrategyWrapper::modelTypes() const {
    std::vector<const Type*> types;
    for (auto& [type, place] : places_) types.push_back(type);
    return types;
}

std::shared_ptr<const AbstractModelProviderStrategy> JsonModelProviderStrategyWrapper::getStrategyForType(
    const Type& type) const {
    auto place = places_.find(&type);
    return place == places_.end() ? nullptr : place->second.strategy;
}

ModelMap JsonModelProviderStrategyWrapper::loadModels(const ModelFilters& modelFilters,
                                                      const Value& inputData) const {
    JSONNode root = parse(inputData);
    ModelMap models;
    for (auto& [type, filter] : modelFilters) {
        ModelList& list = models[type];
        auto place = places_.find(type);
        JSONNode node = place == places_.end() ? JSONNode() : getJsonNode(root, place->second);
        if (node == nullptr)
            DebugConsole::log("Unable to find dataPointer / strategy for type " + type->fullName());
        else
            list = place->second.strategy->loadModels(*type, node, filter);
    }
    return models;
}

Value JsonModelProviderStrategyWrapper::prepareModels(const ModelMap& models, bool isDeletion) const {
    if (isDeletion) throw Error("models can't be deleted from a JSON document");
    JSONClass root;
    for (auto& [type, list] : models) {
        auto place = places_.find(type);
        if (place == places_.end()) throw Error("can not find jsonPath for " + type->name() + "!");
        place->second.strategy->prepareModels(list, createJsonNode(root, place->second));
    }
    return root.toString();
}

}
