/*
 * These tests cover components that choose a look from outside facts: memory, window shape, safe
 * area, a camera's layers or the name of a state. The facts are set first, through Device::facts()
 * or Screen::resize, and the components are then created or kept to see how they react. Components
 * that read their settings on activation are put on an inactive node, filled in and only then
 * switched on. Helpers for sprites, cameras and rectangles are called directly.
 */
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Shadow.h"
#include "engine/ui/UiRect.h"
#include "tests/support/TestGame.h"
#include "ui/bundles/SpriteUtils.h"
#include "ui/spare/EffectSelector.h"
#include "ui/spare/RectTransformExtensions.h"
#include "ui/spare/UIElementColoring.h"
#include "ui/spare/ViewStateController.h"
#include "ui/view/OnOffObjects.h"
#include "ui/view/SafeArea.h"
#include "ui/view/SceneContext.h"
#include "ui/view/ScreenByTypeAdjuster.h"
#include "ui/view/UITools.h"
#include "ui/view/VisibilityByScreenTypeObjects.h"

#include <gtest/gtest.h>

namespace game {

TEST(UIElementColoring, bringsTheFirstColoursBack) {
    TestGame game;
    auto node = SceneNode::create("Panel");
    auto image = node->add<Image>();
    auto shadow = node->add<Shadow>();
    image->colour = {1, 1, 0};
    shadow->colour = {0, 0, 1};
    auto blueprint = SceneNode::create("Colours");
    blueprint->setActive(false); // so that it is created with its settings
    auto colours = blueprint->add<UIElementColoring>();
    colours->settings = {{"warning", {{image, {1, 0, 0}}, {shadow, {0, 0, 0}}}},
                         {"pale", {{image, {1, 1, 1}}}}};
    blueprint->setActive(true);
    game.frames(1);

    colours->setColors("warning");
    // This set names only the image, so the shadow keeps the black it got from "warning". The
    // unknown name after it changes nothing.
    colours->setColors("pale");
    colours->setColors("unknown");
    EXPECT_EQ(image->colour, Colour(1, 1, 1));
    EXPECT_EQ(shadow->colour, Colour(0, 0, 0));
    // The colours return to those from before the first set, not to the set before the last.
    colours->resetColors();
    EXPECT_EQ(image->colour, Colour(1, 1, 0));
    EXPECT_EQ(shadow->colour, Colour(0, 0, 1));
}

TEST(EffectSelector, showsAsManyRichEffectsAsTheMemoryAllows) {
    // The table gives six places from 3072 MB and two from 1024 MB. So 512 allows none, 2048
    // allows two, and 4096 allows six, of which the three effects here can use only three.
    for (auto [memory, rich] : {std::pair(512, 0), {2048, 2}, {4096, 3}}) {
        TestGame game;
        Device::facts().memoryMb = memory;
        auto controller = SceneNode::create("Effects")->add<EffectSelectorController>();
        controller->memoryTable = {{3072, 6}, {1024, 2}};
        std::vector<Ref<EffectSelector>> effects;
        auto countRich = [&] {
            return std::ranges::count_if(effects, [](auto& one) { return one->hdEffect->isActive(); });
        };
        for (int i = 0; i < 3; ++i) {
            auto node = SceneNode::create("Effect");
            // Both looks must be known before the effect is switched on and asks for a place.
            node->setActive(false);
            effects.push_back(node->add<EffectSelector>());
            effects.back()->hdEffect = SceneNode::create("Rich", node);
            effects.back()->mdEffect = SceneNode::create("Light", node);
            node->setActive(true);
        }
        game.frames(1);
        EXPECT_EQ(countRich(), rich) << memory;
        // Exactly one of the two looks is on, whichever it is.
        EXPECT_NE(effects[2]->hdEffect->isActive(), effects[2]->mdEffect->isActive());
        effects[0]->node()->setActive(false);
        effects[2]->node()->setActive(false);
        // With 2048 MB the third effect had no place. Switching the first one off frees one, and
        // the third gets it when it is switched on again. With 512 MB there is no place to free.
        effects[2]->node()->setActive(true);
        EXPECT_EQ(effects[2]->hdEffect->isActive(), rich > 0) << "a place is free";
    }
}

TEST(ViewStateController, takesAnotherLookWithinItsBounds) {
    TestGame game;
    auto tree = SceneNode::create("Tree");
    auto views = tree->add<ViewStateController>();
    auto& grown = views->stateModels.emplace_back();
    grown.name = "grown";
    grown.scaleRoot = tree;
    grown.minScale = {2, 2, 1};
    grown.maxScale = {3, 3, 1};
    // Activating the same state again has to draw a new size, so five calls should leave more than
    // one entry in the set. Equal x and y show that one draw serves both axes and the tree is not
    // distorted.
    std::set<float> sizes;
    for (int i = 0; i < 5; ++i) {
        views->activateState("grown");
        Vec3 scale = tree->localScale();
        sizes.insert(scale.x);
        EXPECT_EQ(scale.x, scale.y);
        EXPECT_TRUE(scale.x >= 2 && scale.x <= 3) << scale.x;
    }
    EXPECT_GT(sizes.size(), 1u);
}

TEST(HighPerfomanceOnOffObjects, wantsMoreThanTwoGigabytes) {
    // The two values lie on either side of the limit: exactly 2048 MB is not enough, one more is.
    for (int memory : {2048, 2049}) {
        TestGame game;
        Device::facts().memoryMb = memory;
        auto node = SceneNode::create("Water");
        node->setActive(false);
        auto looks = node->add<HighPerfomanceOnOffObjects>();
        // The first list is shown on strong devices, the second on the others.
        looks->onOffObjects = {{SceneNode::create("Waves")}, {SceneNode::create("Picture")}};
        node->setActive(true);
        game.frames(1);
        EXPECT_EQ(looks->onOffObjects.onObjects[0]->isActive(), memory > 2048);
        EXPECT_EQ(looks->onOffObjects.offObjects[0]->isActive(), memory == 2048);
    }
}

TEST(SpriteUtils, keepsOneSpriteForEachTexture) {
    TestGame game;
    auto picture = Texture::create(64, 32);
    // The wanted 40 x 40 is cut to the texture's height of 32.
    auto sprite = SpriteUtils::createSprite(picture, 40, 40);
    EXPECT_EQ(sprite->rect.size(), Vec2(40, 32));
    // The cache goes by texture alone: a call without a size gets the same sprite, still 40 x 32.
    // Only after clearing does the whole 64 x 32 come back.
    EXPECT_EQ(SpriteUtils::createSprite(picture), sprite);
    SpriteUtils::clearSpriteCache();
    EXPECT_EQ(SpriteUtils::createSprite(picture)->rect.size(), Vec2(64, 32));
    EXPECT_FALSE(SpriteUtils::createSprite(nullptr));
}

TEST(UITools, findsTheCameraThatShowsALayer) {
    TestGame game;
    auto add = [](const char* name, unsigned mask) {
        auto camera = SceneNode::create(name)->add<Camera>();
        camera->mask = mask;
        return camera;
    };
    // The mask has bits 0 and 5 set, so both cameras show layer 0. The main camera is expected
    // there although it was created second; layer 5 is left to Popups, and no mask contains layer
    // 6.
    auto popups = add("Popups", 1 << 5 | 1);
    auto main = add("Main", 1);
    main->node()->tag = "MainCamera";
    EXPECT_EQ(UITools::findCameraForLayer(0), main);
    EXPECT_EQ(UITools::findCameraForLayer(5), popups);
    EXPECT_FALSE(UITools::findCameraForLayer(6));
}

TEST(SceneContext, partsOfASceneTakeTurns) {
    TestGame game;
    std::vector<Ref<SceneContext>> contexts;
    for (const char* name : {"island", "house"}) {
        auto node = SceneNode::create(name);
        node->setActive(false);
        contexts.push_back(node->add<SceneContext>());
        contexts.back()->contextName = name;
        contexts.back()->activeObjects.onObjects = {SceneNode::create("Things")};
        node->setActive(true);
    }
    auto shown = [&] {
        std::string names;
        for (auto& one : contexts)
            if (one->activeObjects.onObjects[0]->isActive()) names += one->contextName;
        return names;
    };
    // Nobody has chosen a context yet, and the one that was switched on first is active.
    EXPECT_EQ(shown(), "island");
    SceneContext::setActiveContext("house");
    EXPECT_EQ(shown(), "house");
    // A name that no context has is still accepted and hides them all.
    SceneContext::setActiveContext("cellar");
    EXPECT_EQ(shown(), "");
}

TEST(SafeArea, leavesRoomForANotchInUnitsOfTheCanvas) {
    TestGame game;
    auto canvas = SceneNode::create("Canvas");
    canvas->add<Canvas>();
    auto menu = SceneNode::create("Menu", canvas);
    auto rect = menu->add<UiRect>();
    // Anchors at the corners of the canvas make the offsets plain distances from its edges.
    rect->setAnchorMin({0, 0});
    rect->setAnchorMax({1, 1});
    auto safe = menu->add<SafeArea>();
    for (bool isWhole : {false, true}) {
        safe->conformY = isWhole;
        // Going back to a screen without a notch makes the next resize a real change in both
        // rounds.
        Screen::resize({1280, 720}, Rect(0, 0, 1280, 720), 96);
        Screen::resize({2560, 1440}, Rect(100, 0, 2460, 1400), 96);
        // The second screen has twice the pixels of the first and counts as two pixels for a unit.
        // The 100 pixels on the left become 50. At the top 1440 - 1400 = 40 pixels become 20, used
        // only with conformY. On the right 100 + 2460 reaches the edge, so nothing is left out.
        EXPECT_EQ(rect->offsetMin(), Vec2(50, 0));
        EXPECT_EQ(rect->offsetMax(), Vec2(0, isWhole ? -20 : 0));
    }
}

TEST(RectTransformExtensions, putsACornerWhereverThePivotIs) {
    TestGame game;
    auto rect = SceneNode::create("Panel", SceneNode::create("Canvas")->add<Canvas>()->node())->add<UiRect>();
    for (Vec2 pivot : {Vec2(0.5f, 0.5f), {0, 1}, {1, 0.25f}}) {
        RectTransformExtensions::setPivotAndAnchors(*rect, pivot);
        RectTransformExtensions::setWidth(*rect, 200);
        RectTransformExtensions::setHeight(*rect, 80);
        // The corner is placed last, because a later change of size or pivot would move it.
        RectTransformExtensions::setRightTopPosition(*rect, {30, 40});
        // The local position is that of the pivot, and rect().max() leads from there to the
        // corner. With the pivot (1, 0.25) and a size of 200 x 80 that is (0, 60), so the position
        // must be (30, -20).
        Vec2 corner = rect->node()->localPosition().xy() + rect->rect().max();
        EXPECT_NEAR(corner.x, 30, 1e-3);
        EXPECT_NEAR(corner.y, 40, 1e-3);
        EXPECT_EQ(rect->size(), Vec2(200, 80));
    }
}

TEST(UIScreenTypeManager, aWindowOfAnotherShapeHasAnotherLayoutAtOnce) {
    TestGame game;
    SceneNode::create("Canvas")->add<Canvas>();
    SceneNode::create("Layout")->add<UIScreenTypeManager>();
    ComponentProvider::registerInSingleScope<DeviceStatus>()->init(
        DeviceStatus::DeviceStatusBlockMode::Landscape, 0);
    auto panel = SceneNode::create("Panel");
    panel->setActive(false);
    auto rect = panel->add<UiRect>();
    // This size is the panel's own; it has to come back whenever the window is phone-shaped again
    // after the other layout was used.
    rect->setSizeDelta({200, 400});
    panel->add<ScreenByTypeAdjuster>()->conservableTransforms = {{.sizeDelta = {900, 100}}};
    auto title = SceneNode::create("Title");
    panel->add<VisibilityByScreenTypeObjects>()->tabletObjects = {title};
    panel->setActive(true);
    // Only the shape counts, not the size: 1150 x 760 (about 1.51) gets the tablet layout, while
    // 1280 x 800 (1.6) is already a phone. The rounds go back and forth so that both directions of
    // the change are tried.
    for (auto [window, isPhone] : {std::pair(Vec2(1280, 720), true),
                                   {{1024, 768}, false},
                                   {{1600, 720}, true},
                                   {{1150, 760}, false},
                                   {{1280, 800}, true}}) {
        Screen::resize(window, Rect({}, window), 96);
        // No frame is run after the resize, so the new layout must be in place when the call
        // returns.
        EXPECT_EQ(rect->size(), isPhone ? Vec2(200, 400) : Vec2(900, 100)) << window.x;
        // The title is expected to be active in the phone-shaped windows, though its list is
        // called tabletObjects.
        EXPECT_EQ(title->isActive(), isPhone) << window.x;
    }
}

}
