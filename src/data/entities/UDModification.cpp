/*
 * Builds modifications and translates between the type they hold and the name that data uses for
 * it. The create functions all end in createUDModification; those for texts and for new models add
 * their part to its result. For loaded ones, setModelName finds the type by its synonym and
 * model_name gives the name back.
 */
#include "data/entities/UDModification.h"

#include "core/log/DebugConsole.h"
#include "core/util/Guid.h"

namespace game {

DESCRIBE(UDModification) {
    d.base<GEModel>().creates<GEModel, int, std::string>();
    // Goes through functions because setting the name must also set modelType.
    d.field("model_name", &UDModification::model_name, &UDModification::setModelName)
        .tag(modelField, "model_name");
    d.field("field_name", &UDModification::field_name).tag(modelField, "field_name");
}

UDModification::Pointer UDModification::createUDModification(const Type& modelType, const ModelKey& model,
                                                             std::string fieldName, UDChange change) {
    // The id is 0 for all made here, so the new guid, given as the name, tells them apart.
    auto modification = std::make_shared<UDModification>(0, newGuid());
    modification->modelType = &modelType;
    modification->model_id = model.id;
    modification->model_name_id = model.name;
    modification->field_name = std::move(fieldName);
    modification->change = change;
    modification->isDynamicModification = true;
    return modification;
}

UDModification::Pointer UDModification::createStringUDModification(const Type& modelType,
                                                                   const ModelKey& model,
                                                                   std::string fieldName, std::string text) {
    // The empty change leaves value and delta unset; the text travels in string_value, and
    // isString marks it.
    auto modification = createUDModification(modelType, model, std::move(fieldName), {});
    modification->string_value = std::move(text);
    modification->isString = true;
    return modification;
}

// The wish for a new model is carried as a text change of a reserved field name, by which
// isModelCreatingModification knows it.
UDModification::Pointer UDModification::createModelCreatingModification(const Type& modelType,
                                                                        const ModelKey& model,
                                                                        std::string description) {
    return createStringUDModification(modelType, model, creatingModelFieldName, std::move(description));
}

namespace {

using Synonyms = std::unordered_map<std::string, const Type*>;

const std::string& synonymOf(const Type& type) {
    const std::string& synonym = type.tag(geModelAttribute);
    return synonym.empty() ? type.name() : synonym;
}

Synonyms findSynonyms() {
    Synonyms synonyms;
    // When two types share a synonym, emplace keeps the first; the second is logged and can't be
    // found by that name.
    for (const Type* type : Type::of<GEModel>().subtypes())
        if (!synonyms.emplace(synonymOf(*type), type).second)
            DebugConsole::log(
                Text::format("GEModelSynonymMap: more than one type on synonym! type:{0} synonym:{1}",
                             type->name(), synonymOf(*type)),
                LogType::Warning);
    return synonyms;
}

}

std::string UDModification::model_name() const { return modelType ? synonymOf(*modelType) : modelName_; }

void UDModification::setModelName(std::string name) {
    // Built at the first call and then kept, so the types must be registered before any name is
    // set.
    static const Synonyms synonyms = findSynonyms();
    auto found = synonyms.find(name);
    modelType = found == synonyms.end() ? nullptr : found->second;
    // Kept for an unknown type too, so that model_name still gives back what the data said.
    modelName_ = std::move(name);
}

}
