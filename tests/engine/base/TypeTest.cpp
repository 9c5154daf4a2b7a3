#include "engine/base/Describe.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/UiEvent.h"

#include <gtest/gtest.h>

namespace engine {

enum class Flavour { Sweet, Sour = 5 };

struct Portion {
    int pieces = 1;
    std::vector<std::string> notes;
    static void describe(Describe<Portion>&);
};

struct IEdible {
    virtual ~IEdible() = default;
};

class Fruit : public Object, public virtual IEdible {
public:
    int weight() const { return weight_; }
    void setWeight(int weight) { weight_ = weight; }
    void grow(int by) { weight_ += by; }
    void rot() { weight_ = 0; }
    static void describe(Describe<Fruit>&);

    UiEvent picked;
    Ref<Fruit> neighbour;

private:
    int weight_ = 10;
    Flavour flavour_ = Flavour::Sweet;
    std::vector<Portion> portions_;
    OrderedMap<std::string, float> prices_;
};

class Melon : public Fruit {
public:
    static void describe(Describe<Melon>&);
    double water = 0.9;
};
class WildMelon : public Melon {}; // without a description

class Tree {
public:
    virtual ~Tree() = default;
    std::string kind;
};
class Palm : public Tree, public Described {
public:
    Palm(int height, std::string name) { kind = name + std::to_string(height); }
    static void describe(Describe<Palm>&);
};

DESCRIBE(Portion) {
    d.field("pieces", &Portion::pieces);
    d.field("notes", &Portion::notes);
}
DESCRIBE(Fruit) {
    d.implements<IEdible>();
    d.field("weight", &Fruit::weight, &Fruit::setWeight).tag("sql", "grams");
    d.field("flavour", &Fruit::flavour_);
    d.field("portions", &Fruit::portions_);
    d.field("prices", &Fruit::prices_);
    d.field("neighbour", &Fruit::neighbour);
    d.field("picked", &Fruit::picked);
    d.call("grow", &Fruit::grow).call("rot", &Fruit::rot);
}
DESCRIBE(Melon) {
    d.base<Fruit>().space("Garden").tag("synonym", "melon");
    d.field("water", &Melon::water);
}
DESCRIBE(Palm) { d.creates<Tree, int, std::string>(); }
DESCRIBE_ENUM(Flavour, Sweet, Sour);

TEST(Type, readsAndWritesFields) {
    Melon melon;
    const Type& type = Type::of(melon);
    EXPECT_EQ(type.fullName(), "Garden.Melon");
    EXPECT_EQ(Type::find("Melon"), &type);
    EXPECT_EQ(Type::find("Garden.Melon"), &type);
    EXPECT_EQ(type.fields().front()->name(), "water") << "own fields first";

    type.field("weight")->set(melon, "25");
    EXPECT_EQ(melon.weight(), 25);
    type.field("flavour")->set(melon, "Sour");
    EXPECT_EQ(type.field("flavour")->get(melon).as<Flavour>(), Flavour::Sour);
    EXPECT_THROW(type.field("flavour")->set(melon, "Bitter"), BadValue);
    EXPECT_THROW(type.field("water")->set(melon, "much"), BadValue);
    EXPECT_EQ(type.field("weight")->tag("sql"), "grams");
    EXPECT_EQ(type.field("absent"), nullptr);
}

TEST(Type, reachesIntoListsAndMaps) {
    Fruit fruit;
    const Field& portions = *Type::of(fruit).field("portions");
    void* list = portions.place(static_cast<Described*>(&fruit));
    portions.type().resize(list, 2);
    void* second = portions.type().at(list, 1);
    const Field* notes = portions.type().element->type().field("notes");
    notes->setAt(second, std::vector<std::string>{"ripe"});
    EXPECT_EQ(notes->getAt(second).as<std::vector<std::string>>().front(), "ripe");

    const Field& prices = *Type::of(fruit).field("prices");
    void* map = prices.place(static_cast<Described*>(&fruit));
    prices.type().element->set(prices.type().entry(map, "kilo"), 2.5);
    EXPECT_EQ(prices.type().count(map), 1u);
}

TEST(Type, knowsItsFamily) {
    EXPECT_TRUE(Type::of<Melon>().isA(Type::of<IEdible>()));
    EXPECT_FALSE(Type::of<Fruit>().isA(Type::of<Melon>()));
    EXPECT_EQ(Type::of<WildMelon>().base(), &Type::of<Melon>());
    EXPECT_NE(Type::of<WildMelon>().field("water"), nullptr);
    EXPECT_FALSE(Type::of<WildMelon>().isDescribed());
    auto edible = Type::of<IEdible>().subtypes();
    EXPECT_NE(std::find(edible.begin(), edible.end(), &Type::of<Melon>()), edible.end());
}

TEST(Type, callsAndCreatesByName) {
    Melon melon;
    EXPECT_TRUE(Type::of(melon).call(melon, "grow", "5"));
    EXPECT_EQ(melon.weight(), 15);
    EXPECT_FALSE(Type::of(melon).call(melon, "fly"));
    EXPECT_EQ(Type::find("Palm")->create<Tree>(12, std::string("date"))->kind, "date12");
    EXPECT_EQ(Type::find("Palm")->create<Tree>(), nullptr);
}

TEST(UiEvent, callsItsBindingsFirst) {
    Fruit fruit;
    fruit.picked.add([&] { fruit.grow(100); });
    fruit.picked.bindings = {{&fruit, "rot", {}}, {&fruit, "grow", 2}};
    fruit.picked.raise();
    EXPECT_EQ(fruit.weight(), 102);
    fruit.picked.clear();
    fruit.picked.raise();
    EXPECT_EQ(fruit.weight(), 2);
}

TEST(Value, keepsAndConverts) {
    EXPECT_EQ(Value(7).as<int64_t>(), 7);
    EXPECT_THROW(Value(7).as<double>(), BadValue);
    EXPECT_EQ(Value(7).to<double>(), 7.0);
    EXPECT_EQ(Value("7.5").to<int>(), 7);
    EXPECT_EQ(Value(2.5).to<std::string>(), "2.5");
    EXPECT_THROW(Value("seven").to<int>(), BadValue);
    EXPECT_FALSE(Value());
    EXPECT_EQ(Value(std::vector{1, 2}).as<std::vector<int>>().size(), 2u);
    Fruit fruit;
    EXPECT_TRUE(Value(Ref<Fruit>(&fruit)).as<Ref<IEdible>>());
    EXPECT_FALSE(Value(Ref<Fruit>(&fruit)).is<Ref<Melon>>());
}

}
