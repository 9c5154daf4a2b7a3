/*
 * Uses a small model class to check what the reflection data of BaseModel is used for: naming the
 * class in JSON, copying, comparing, and turning properties into texts and back. The `Describe`
 * block ties it together, since fields are found through it and the ModelField tag gives a
 * property its stored name.
 */
#include "core/util/ReflectionHelper.h"

#include <gtest/gtest.h>

namespace game {

class Crate : public BaseModel {
public:
    std::string label;
    double weight = 0;
    DateTime packed;
    std::vector<int> parts;
    std::string unstored;
    static void describe(Describe<Crate>&);
};
DESCRIBE(Crate) {
    d.base<BaseModel>().space("Port").creates<BaseModel>();
    d.field("Label", &Crate::label).tag(ModelField, "label");
    d.field("Weight", &Crate::weight).tag(ModelField, "weight_kg");
    d.field("Packed", &Crate::packed).tag(ModelField, "packed");
    d.field("Parts", &Crate::parts).tag(ModelField, "parts");
    // Without the ModelField tag this isn't a model property, so GetModelPropertyInfo finds four
    // of the five fields.
    d.field("Unstored", &Crate::unstored);
}

TEST(BaseModel, readsTheClassFromItsJson) {
    Crate crate;
    crate.Id = 7;
    // The first two keys name the class, which is how FromTypedJson can return a Crate through a
    // BaseModel pointer.
    EXPECT_EQ(crate.ToJson(true).getKeys(), (std::vector<std::string>{"ClassType", "AssemblyName", "id"}));
    auto read = BaseModel::FromTypedJson(crate.ToJson(true).ToString());
    EXPECT_TRUE(std::dynamic_pointer_cast<Crate>(read));
    EXPECT_EQ(read->Id, 7);
    EXPECT_THROW(BaseModel::FromTypedJson(R"({"ClassType":"Scriptlet"})"), Error) << "only models";
    EXPECT_THROW(BaseModel::FromTypedJson("[]"), Error);
}

TEST(BaseModel, copiesAndCompares) {
    Crate crate;
    crate.label = "figs";
    auto copy = std::dynamic_pointer_cast<Crate>(crate.Clone());
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->label, "figs");
    copy->Id = 4;
    // The ids differ by now, 4 against the original's, so Equals leaves the id out.
    EXPECT_TRUE(crate.Equals(*copy));
    EXPECT_FALSE(crate.Equals(BaseModel()));
    // One more than the highest id in the list, 4 + 1; an empty list starts at 0.
    EXPECT_EQ(BaseModel::GetNewModelId(std::vector{copy, copy}), 5);
    EXPECT_EQ(BaseModel::GetNewModelId(std::vector<std::shared_ptr<Crate>>()), 0);
}

TEST(ReflectionHelper, storesPropertiesAsTexts) {
    Crate crate;
    auto properties = ReflectionHelper::GetModelPropertyInfo(Type::of<Crate>());
    ASSERT_EQ(properties.size(), 4u);
    struct {
        const char *name, *text;
    } cells[] = {{"label", "5 %"}, {"weight_kg", "2.5"}, {"packed", "86400000"}, {"parts", "[ 1, 2 ]"}};
    for (auto& cell : cells) {
        const engine::Field& property = *properties.at(cell.name);
        ReflectionHelper::SetPropertyValueFromString(crate, property, cell.text);
        // The text must come back exactly as it went in, down to the blanks inside the brackets.
        // Dates are stored as milliseconds since 1970, so 86400000 is one day.
        EXPECT_EQ(ReflectionHelper::GetPropertyValueAsString(crate, property), cell.text);
    }
    EXPECT_EQ(crate.packed.time_since_epoch(), std::chrono::hours(24));
    EXPECT_EQ(crate.parts, (std::vector{1, 2}));
    // An empty value is no error for a date but sets it back to its default, unlike the unreadable
    // number below.
    ReflectionHelper::SetPropertyValueFromString(crate, *properties.at("packed"), {});
    EXPECT_EQ(crate.packed, DateTime());
    EXPECT_THROW(ReflectionHelper::SetPropertyValueFromString(crate, *properties.at("weight_kg"), "heavy"),
                 BadValue);
}

}
