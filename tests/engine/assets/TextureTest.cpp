#include "engine/assets/Material.h"
#include "engine/assets/Sprite.h"

#include <gtest/gtest.h>

namespace engine {

TEST(Picture, goesThroughAFile) {
    Picture picture(3, 2);
    picture.pixels() = {{1, 2, 3, 255},      {4, 5, 6, 128}, {7, 8, 9, 0}, {10, 11, 12, 255}, {},
                        {255, 255, 255, 255}};
    auto read = Picture::fromFile(picture.toPng());
    ASSERT_TRUE(read);
    EXPECT_EQ(read->width, 3);
    EXPECT_EQ(read->pixels(), picture.pixels());
    EXPECT_FALSE(Picture::fromFile(Bytes{'n', 'o', 'n', 'e'}));
    EXPECT_FALSE(Picture::fromFile({}));
}

TEST(Texture, isFiltered) {
    Ref<Texture> texture = Texture::create(9, 9);
    texture->pixels()[40] = {255, 0, 0, 255}; // the middle
    Material material;
    material.setFloat("radius", 1);
    struct Case {
        Effect effect;
        Pixel middle, beside;
    };
    for (const Case& c :
         {Case{Effect::Copy, {255, 0, 0, 255}, {}}, Case{Effect::Grey, {76, 76, 76, 255}, {}},
          Case{Effect::Tint, {128, 0, 0, 255}, {}}, Case{Effect::Blur, {255, 0, 0, 17}, {255, 0, 0, 15}}}) {
        material.effect = c.effect;
        material.setColour("_TintColor", {0.5f, 1, 1});
        Ref<Texture> result = texture->filtered(material);
        EXPECT_EQ(result->pixels()[40], c.middle) << int(c.effect);
        EXPECT_EQ(result->pixels()[41], c.beside) << int(c.effect);
        EXPECT_NE(result->stamp(), texture->stamp());
    }
}

TEST(Sprite, isAPartOfItsTexture) {
    Ref<Sprite> sprite = Sprite::create(Texture::create(400, 200), {100, 50, 200, 100}, {0.5f, 0});
    EXPECT_EQ(sprite->size(), Vec2(2, 1));
    EXPECT_EQ(sprite->bounds(), Rect(-1, 0, 2, 1));
    Mesh mesh = sprite->mesh();
    EXPECT_EQ(mesh.corners[2], Vec3(1, 1, 0));
    EXPECT_EQ(mesh.texturePoints[2], Vec2(0.75f, 0.75f));
}

}
