#include "tests/support/TestEngine.h"

#include "engine/device/Screen.h"
#include "engine/draw/Brush.h"
#include "engine/draw/Camera.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scenes.h"

#include <gtest/gtest.h>

namespace engine {

namespace {

constexpr Colour red{1, 0, 0}, green{0, 1, 0}, blue{0, 0, 1};

// What a canvas does for those below it.
class CanvasLike : public Scriptlet, public virtual DrawGroup {
public:
    std::pair<int, int> sorting{0, 0};
    std::optional<Rect> clip;

    void change(DrawState& state) const override {
        state.isInCanvas = true;
        state.sorting = sorting;
        if (clip) state.clip = std::make_shared<DrawState::Clip>(node()->world(), *clip, state.clip);
    }
};

// A screen of 80 x 40 pixels, 10 for each unit, with the world's origin in its middle.
class DrawingTest : public testing::Test {
protected:
    static Options options() {
        Options options = Options::test();
        options.display = Display::Picture;
        options.width = 80;
        options.height = 40;
        return options;
    }
    DrawingTest() {
        Layers::set({{"default", 0}, {"ui", 5}}, {"default", "blocks", "flying"});
        camera = SceneNode::create("Camera")->add<Camera>();
        camera->node()->setPosition({0, 0, -10});
        camera->size = 2;
    }

    // A square of 2 x 2 units.
    Ref<SpriteRenderer> square(Vec3 position, const Colour& colour, Ref<SceneNode> parent = {}) {
        Ref<SceneNode> node = SceneNode::create("Square", parent);
        node->setPosition(position);
        Ref<SpriteRenderer> renderer = node->add<SpriteRenderer>();
        if (!sprite) {
            Ref<Texture> texture = Texture::create(20, 20);
            std::ranges::fill(texture->pixels(), Pixel{255, 255, 255, 255});
            sprite = Sprite::create(texture, {0, 0, 20, 20});
            sprite->pixelsPerUnit = 10;
        }
        renderer->sprite = sprite;
        renderer->colour = colour;
        return renderer;
    }

    Pixel at(Vec2 world) {
        Vec3 place = camera->worldToScreen(world);
        return screen->pixels()[int(place.y) * screen->width + int(place.x)];
    }
    void draw() {
        engine.frames(1);
        screen = Screen::capture();
    }

    TestEngine engine{options()};
    Ref<Camera> camera;
    Ref<Sprite> sprite;
    Ref<Texture> screen;
};

constexpr Pixel pixel(const Colour& c) {
    return {uint8_t(c.r * 255), uint8_t(c.g * 255), uint8_t(c.b * 255), 255};
}

}

TEST_F(DrawingTest, sortsByLayerOrderDepthAndTree) {
    auto a = square({0, 0, 0}, red), b = square({0, 0, 0}, green);
    draw();
    EXPECT_EQ(at({0, 0}), pixel(green)) << "the later one in the tree";
    a->node()->setPosition({0, 0, -1});
    draw();
    EXPECT_EQ(at({0, 0}), pixel(red)) << "the nearer one";
    b->sortingOrder = 1;
    draw();
    EXPECT_EQ(at({0, 0}), pixel(green)) << "the higher order";
    a->sortingLayer = "blocks";
    draw();
    EXPECT_EQ(at({0, 0}), pixel(red)) << "the later sorting layer";
    a->setEnabled(false);
    draw();
    EXPECT_EQ(at({0, 0}), pixel(green));
}

TEST_F(DrawingTest, aCanvasKeepsTreeOrder) {
    Ref<SceneNode> canvas = SceneNode::create("Canvas");
    canvas->add<CanvasLike>();
    square({0, 0, -5}, red, canvas);
    auto last = square({0, 0, 5}, green, canvas);
    square({0, 0, -9}, blue);
    draw();
    EXPECT_EQ(at({0, 0}), pixel(green)) << "over the world, and over the nearer one before it";
    last->sortingOrder = -1;
    draw();
    EXPECT_EQ(at({0, 0}), pixel(red));
}

TEST_F(DrawingTest, camerasShowTheirLayersOneOverTheOther) {
    square({0, 0, 0}, red);
    auto button = square({0, 0, 0}, green);
    button->node()->layer = Layers::find("ui");
    camera->mask = 1;
    camera->background = blue;
    draw();
    EXPECT_EQ(at({0, 0}), pixel(red));
    EXPECT_EQ(at({3, 0}), pixel(blue));

    Ref<Camera> second = instantiate(camera->node())->get<Camera>();
    second->mask = 1u << 5;
    second->background = {0, 0, 0, 0};
    second->depth = 1;
    draw();
    EXPECT_EQ(at({0, 0}), pixel(green));
    EXPECT_EQ(at({3, 0}), pixel(blue)) << "the picture below stays";
}

TEST_F(DrawingTest, clipsAndTints) {
    Ref<SceneNode> canvas = SceneNode::create("Canvas");
    canvas->add<CanvasLike>()->clip = Rect(-1, -1, 1, 2);
    square({0, 0, 0}, red, canvas);
    square({3, 0, 0}, green);
    Scenes::ambient = {1, 0.5f, 1};
    draw();
    EXPECT_EQ(at({-0.5f, 0}), pixel(red));
    EXPECT_EQ(at({0.5f, 0}), pixel({0, 0, 0}));
    EXPECT_EQ(at({3, 0}).g, 128);
    square({3, 0, -1}, green)->materials = {new Material};
    draw();
    EXPECT_EQ(at({3, 0}), pixel(green)) << "a material keeps its colours in any light";
}

TEST_F(DrawingTest, materialsAreSharedUntilAskedFor) {
    Ref<Material> material = new Material;
    auto a = square({-2, 0, 0}, {1, 1, 1}), b = square({2, 0, 0}, {1, 1, 1});
    a->materials = b->materials = {material};
    material->colour = red;
    draw();
    EXPECT_EQ(at({-2, 0}), pixel(red));
    b->material()->setColour("_TintColor", green);
    draw();
    EXPECT_EQ(at({-2, 0}), pixel(red));
    EXPECT_EQ(at({2, 0}), pixel(green));
    EXPECT_EQ(b->material(), b->sharedMaterial());

    Ref<SpriteRenderer> copy = instantiate(b->node())->get<SpriteRenderer>();
    EXPECT_EQ(copy->sharedMaterial(), b->material());
    EXPECT_NE(copy->material(), b->material());
}

TEST_F(DrawingTest, linesAndMeshes) {
    Ref<LineRenderer> line = SceneNode::create("Line")->add<LineRenderer>();
    line->points = {{-3, -1, 0}, {3, -1, 0}, {3, 1, 0}};
    line->width = 0.4f;
    line->colour = red;
    Ref<MeshRenderer> mesh = SceneNode::create("Mesh")->add<MeshRenderer>();
    mesh->mesh.corners = {{-3, 0, 0}, {-1, 0, 0}, {-1, 2, 0}};
    mesh->mesh.colours = {green, green, green};
    mesh->mesh.triangles = {0, 1, 2};
    draw();
    EXPECT_EQ(at({0, -1}), pixel(red));
    EXPECT_EQ(at({3, 0}), pixel(red));
    EXPECT_EQ(at({0, -0.5f}), pixel({0, 0, 0}));
    EXPECT_EQ(at({-1.3f, 0.5f}), pixel(green));
    EXPECT_EQ(at({-2.5f, 1.5f}), pixel({0, 0, 0}));
    line->closed = true;
    draw();
    EXPECT_EQ(at({0.3f, 0.1f}), pixel(red));
}

TEST_F(DrawingTest, tellsWhatLeftTheView) {
    auto a = square({0, 0, 0}, red);
    int left = 0;
    a->leftView.add([&] { left++; });
    EXPECT_TRUE(a->isVisible());
    engine.frames(2);
    a->node()->setPosition({10, 0, 0});
    EXPECT_FALSE(a->isVisible());
    engine.frames(3);
    EXPECT_EQ(left, 1);
    a->node()->setPosition({4.9f, 0, 0}); // its edge is still seen
    EXPECT_TRUE(a->isVisible());
    camera->mask = 0;
    EXPECT_FALSE(a->isVisible());
}

}
