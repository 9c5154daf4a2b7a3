/*
 * Describes two small classes and checks that Subclasses finds them by their base, either as new
 * objects from make or as types keyed by a tag's values from by.
 */
#include "core/registry/Subclasses.h"
#include "engine/base/Describe.h"

#include <gtest/gtest.h>

namespace game {

namespace {

struct Animal : Described {
    virtual std::string sound() const = 0;
};
struct Dog : Animal {
    std::string sound() const override { return "wow"; }
    static void describe(Describe<Dog>&);
};
struct Cat : Animal {
    std::string sound() const override { return "meow"; }
    static void describe(Describe<Cat>&);
};
// A tag's value is split at commas, so Dog is entered under both bones and sausages. With Cat's
// fish that makes the three entries expected below.
DESCRIBE(Dog) { d.base<Animal>().creates<Animal>().tag("eats", "bones, sausages").tag("home", "house"); }
DESCRIBE(Cat) { d.base<Animal>().creates<Animal>().tag("eats", "fish").tag("home", "house"); }

}

TEST(Subclasses, areFoundByTheirBase) {
    std::string sounds;
    for (auto& animal : Subclasses<Animal>::make()) sounds += animal->sound() + ' ';
    // Cat comes first though Dog is described first, so the order of the descriptions doesn't
    // decide.
    EXPECT_EQ(sounds, "meow wow ");

    auto eaters = Subclasses<Animal>::by("eats");
    EXPECT_EQ(eaters.size(), 3u);
    EXPECT_EQ(eaters["sausages"], &Type::of<Dog>());
    EXPECT_EQ(eaters["fish"], &Type::of<Cat>());
    EXPECT_TRUE(Subclasses<Animal>::by("sings").empty());
    EXPECT_THROW(Subclasses<Animal>::by("home"), Error) << "only one can live there";
}

}
