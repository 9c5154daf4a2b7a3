// One change of one field of the player's data: the only way in which it changes. The manager of the player's data
// applies lists of them, saves the result and sends them to the game server.
//
//   manager->applyUDModifications({
//       UDModification::createUDModification<ResourceModel>("gold", "count", {.delta = -30}),
//       UDModification::createUDModification<LvlModel>(level->id, "state", {.value = 3}),
//       UDModification::createStringUDModification<IsoModel>("boat", "data", json.toString()),
//   });
//
// Products name lists of them, too: those are entities like others, loaded from the shipped data.
#pragma once

#include "data/entities/GEModel.h"

namespace game {

// Of a number: the new value, or the amount to add. The value wins.
struct UDChange {
    std::optional<int64_t> value = {};
    std::optional<int64_t> delta = {};
};

// Which entity of a type: by id, by name, or by both.
struct ModelKey {
    ModelKey(int id) : id(id) {}
    ModelKey(std::string name) : name(std::move(name)) {}
    ModelKey(const char* name) : name(name) {}
    ModelKey(std::optional<int> id, std::string name) : id(id), name(std::move(name)) {}

    std::optional<int> id;
    std::string name;
};

class UDModification : public GEModel {
public:
    static constexpr const char* creatingModelFieldName = "CREATE_MODEL";

    using Pointer = std::shared_ptr<UDModification>;

    template<class T>
    static Pointer createUDModification(const ModelKey& model, std::string fieldName, UDChange change) {
        return createUDModification(Type::of<T>(), model, std::move(fieldName), change);
    }
    static Pointer createUDModification(const Type& modelType, const ModelKey& model, std::string fieldName,
                                        UDChange change);

    template<class T> static Pointer createStringUDModification(const ModelKey& model, std::string fieldName,
                                                                std::string text) {
        return createStringUDModification(Type::of<T>(), model, std::move(fieldName), std::move(text));
    }
    static Pointer createStringUDModification(const Type& modelType, const ModelKey& model,
                                              std::string fieldName, std::string text);

    // Makes a new model instead of changing a field.
    static Pointer createModelCreatingModification(const Type& modelType, const ModelKey& model,
                                                   std::string description);

    using GEModel::GEModel; // for those that are loaded

    const Type* modelType = nullptr; // null when it is not known: the modification has no effect then
    // The type as data names it: by its geModelAttribute, or else by its class name.
    std::string model_name() const;
    void setModelName(std::string name);

    std::optional<int> model_id;
    std::string model_name_id; // the model's name; always there once the modification was applied
    std::string field_name;
    UDChange change;
    std::string string_value;
    bool isString = false;

    int64_t applyTime = -1;             // Unix time; -1: the manager fills in the present
    bool doNotSync = false;             // not to be sent to the server
    bool isDynamicModification = false; // made by the running game, not loaded

    bool isModelCreatingModification() const { return field_name == creatingModelFieldName; }

    static void describe(Describe<UDModification>&);

private:
    std::string modelName_; // of an unknown type
};

using UDModifications = std::vector<std::shared_ptr<UDModification>>;

}
