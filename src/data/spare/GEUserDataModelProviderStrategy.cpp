/*
 * Holds what the storage formats share: finding the data by entity name, and turning a field into
 * text and back. toText() and fill() belong together, as each tells numeric fields from string
 * fields by a cast, and what one writes the other must be able to read.
 */
#include "data/spare/GEUserDataModelProviderStrategy.h"

#include "engine/base/Text.h"

namespace game {

const std::string& GEUserDataModelProviderStrategy::getGEModelNameFieldName(const Type& userDataType) {
    const std::string& name = userDataType.tag(geModelNameFieldName);
    if (name.empty()) throw Error("can not get geModelNameFieldName from " + userDataType.name() + "!");
    return name;
}

std::map<std::string, std::shared_ptr<GEUserData>> GEUserDataModelProviderStrategy::byModelName(
    const Type& userDataType, const GEModels& models) {
    std::map<std::string, std::shared_ptr<GEUserData>> all;
    for (auto& model : models) {
        // The types are compared by identity, so data of a derived class is refused as well as
        // missing data.
        auto& userData = model->userData();
        if (!userData || &Type::of(*userData) != &userDataType)
            throw Error(Text::format("{0} has no {1}", model->name(), userDataType.name()));
        all[model->name()] = userData;
    }
    return all;
}

std::string GEUserDataModelProviderStrategy::modelNameOf(const GEUserData& userData) {
    auto model = userData.model();
    if (!model) throw Error(Type::of(userData).name() + " belongs to no entity");
    return model->name();
}

std::string GEUserDataModelProviderStrategy::toText(const GEUDField& field) {
    auto* number = dynamic_cast<const GEUDFieldNumeric*>(&field);
    // A field that is neither numeric nor a string makes the reference cast throw std::bad_cast.
    return number ? Text::toText(number->value()) : dynamic_cast<const GEUDFieldString&>(field).value();
}

void GEUserDataModelProviderStrategy::fill(GEUDField& field, const std::string& text,
                                           int64_t lastModificationTime) {
    if (auto* number = dynamic_cast<GEUDFieldNumeric*>(&field))
        number->init(Text::parse<int64_t>(text).value_or(number->defaultValue()), lastModificationTime);
    else
        dynamic_cast<GEUDFieldString&>(field).init(text, lastModificationTime);
}

}
