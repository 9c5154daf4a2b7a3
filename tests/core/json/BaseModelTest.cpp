/*
 * Checks how models are written to JSON, restored as their own class, copied, compared and edited
 * through texts. Crate is the sample model: its description names the class and tags the stored
 * fields with their JSON names. BaseModel and ReflectionHelper work from that description, without
 * code of their own for Crate.
 */
#include "core/json/ReflectionHelper.h"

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
    d.field("Label", &Crate::label).tag(modelField, "label");
    d.field("Weight", &Crate::weight).tag(modelField, "weight_kg");
    d.field("Packed", &Crate::packed).tag(modelField, "packed");
    d.field("Parts", &Crate::parts).tag(modelField, "parts");
    // Without the modelField tag this isn't a model property, so ReflectionHelper finds four, not
    // five.
    d.field("Unstored", &Crate::unstored);
}

TEST(BaseModel, readsTheClassFromItsJson) {
    Crate crate;
    crate.id = 7;
    // The fields left at their defaults aren't written; the class names and the id are.
    EXPECT_EQ(crate.toJson(true).getKeys(), (std::vector<std::string>{"ClassType", "AssemblyName", "id"}));
    auto read = BaseModel::fromTypedJson(crate.toJson(true).toString());
    EXPECT_TRUE(std::dynamic_pointer_cast<Crate>(read));
    EXPECT_EQ(read->id, 7);
    EXPECT_THROW(BaseModel::fromTypedJson(R"({"ClassType":"Scriptlet"})"), Error) << "only models";
    EXPECT_THROW(BaseModel::fromTypedJson("[]"), Error);
}

TEST(BaseModel, copiesAndCompares) {
    Crate crate;
    crate.label = "figs";
    auto copy = std::dynamic_pointer_cast<Crate>(crate.clone());
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->label, "figs");
    copy->id = 4;
    // The ids differ by now, so equals doesn't compare them.
    EXPECT_TRUE(crate.equals(*copy));
    EXPECT_FALSE(crate.equals(BaseModel()));
    // The new id is one above the highest in use, here 4 + 1; an empty list starts at 0.
    EXPECT_EQ(BaseModel::getNewModelId(std::vector{copy, copy}), 5);
    EXPECT_EQ(BaseModel::getNewModelId(std::vector<std::shared_ptr<Crate>>()), 0);
}

TEST(ReflectionHelper, storesPropertiesAsTexts) {
    Crate crate;
    auto properties = ReflectionHelper::getModelPropertyInfo(Type::of<Crate>());
    ASSERT_EQ(properties.size(), 4u);
    struct {
        const char *name, *text;
    } cells[] = {{"label", "5 %"}, {"weight_kg", "2.5"}, {"packed", "86400000"}, {"parts", "[ 1, 2 ]"}};
    for (auto& cell : cells) {
        // Properties are found by their JSON name, "weight_kg", not by the described "Weight".
        const engine::Field& property = *properties.at(cell.name);
        ReflectionHelper::setPropertyValueFromString(crate, property, cell.text);
        EXPECT_EQ(ReflectionHelper::getPropertyValueAsString(crate, property), cell.text);
    }
    // Times are stored as milliseconds since the epoch: 86400000 / 1000 / 3600 = 24 hours.
    EXPECT_EQ(crate.packed.time_since_epoch(), std::chrono::hours(24));
    EXPECT_EQ(crate.parts, (std::vector{1, 2}));
    // An empty value sets the time back to its default instead of failing, whereas a text that is
    // no number is refused below.
    ReflectionHelper::setPropertyValueFromString(crate, *properties.at("packed"), {});
    EXPECT_EQ(crate.packed, DateTime());
    EXPECT_THROW(ReflectionHelper::setPropertyValueFromString(crate, *properties.at("weight_kg"), "heavy"),
                 BadValue);
}

}
