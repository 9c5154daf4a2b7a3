#include "lobby/select/LookLight.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Scenes.h"
#include "tests/support/TestGame.h"

namespace game {

TEST(LookLight, showsAThingByDaylightWhileItsLooksAreTried) {
    TestGame game;
    Scenes::ambient = {0.2f, 0.2f, 0.5f};
    auto light = SceneNode::create("light")->add<LookLight>();
    Ref<SceneNode> boat = SceneNode::create("boat");
    auto addLook = [&] { return SceneNode::create("look", boat)->add<SpriteRenderer>(); };
    auto look = addLook(), lamp = addLook();
    Ref<Material> glow = new Material;
    lamp->materials = {glow};
    light->shineOn(boat);
    game.seconds(1);
    auto later = addLook();
    game.frames(1);
    for (auto& one : {look, later}) EXPECT_EQ(one->sharedMaterial()->colour, Colour());
    EXPECT_EQ(lamp->sharedMaterial(), glow);
    light->fade();
    game.seconds(1);
    for (auto& one : {look, later}) EXPECT_FALSE(one->sharedMaterial()) << "the night has it again";
    EXPECT_EQ(lamp->sharedMaterial(), glow);
}

}
