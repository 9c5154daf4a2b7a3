/*
 * Checks layout and touch on a canvas seen by one camera: anchors, window sizes, clicks, toggles,
 * sliders, rows, grids and scrolling. The Widgets fixture makes camera and canvas, and add places
 * a node with a rectangle on them. Input is simulated in screen pixels, and the results show after
 * frames have passed. Places are worked out from the canvas centre, which is (640, 360) on the
 * screen of 1280 x 720.
 */
#include "engine/ui/Ui.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Screen.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace engine {

class Widgets : public testing::Test {
protected:
    Widgets() {
        auto node = SceneNode::create("Camera");
        node->tag = "MainCamera";
        camera = node->add<Camera>();
        canvas = SceneNode::create("Canvas");
        canvas->add<Canvas>();
    }

    // Without a parent the node goes on the canvas. With the anchors left as they are, at counts
    // from the parent's centre to the node's.
    Ref<SceneNode> add(std::string name, Vec2 at, Vec2 size, Ref<SceneNode> parent = {}) {
        auto node = SceneNode::create(std::move(name), parent ? parent : canvas);
        auto rect = node->add<UiRect>();
        rect->setSizeDelta(size);
        rect->setAnchoredPosition(at);
        return node;
    }
    // Lets two frames pass, so that both the press and the release have been handled on return.
    void tap(Vec2 point) {
        Input::simulate().tap(point);
        engine.frames(2);
    }

    TestEngine engine;
    Ref<Camera> camera;
    Ref<SceneNode> canvas;
};

void expectRect(const Rect& a, const Rect& b) {
    EXPECT_TRUE(distance(a.min(), b.min()) < 0.01f && distance(a.size(), b.size()) < 0.01f)
        << a.x << ", " << a.y << ", " << a.width << " x " << a.height;
}

TEST_F(Widgets, anchorsFollowTheOuterRectangle) {
    auto panel = add("panel", {}, {400, 200});
    auto bar = add("bar", {0, 10}, {-20, 30}, panel);
    auto rect = bar->get<UiRect>();
    rect->setAnchorMax({1, 0});
    rect->setAnchorMin({0, 0});
    // The bar is anchored to both ends of the panel's lower edge, so its width is 400 - 20 = 380
    // while its height stays 30. Its y is 10 above the lower edge: -100 + 10 = -90.
    expectRect(rect->rect(), {-190, -15, 380, 30});
    EXPECT_EQ(bar->localPosition(), Vec3(0, -90, 0));
    panel->get<UiRect>()->setSizeDelta({600, 200});
    EXPECT_EQ(rect->size(), Vec2(580, 30));

    bar->setLocalPosition({5, -80, 0});
    // The other way round: -80 is 20 above the lower edge at -100.
    EXPECT_EQ(rect->anchoredPosition(), Vec2(5, 20));
    rect->setPivot({0, 0}); // keeps place and size
    // The centre was (5, -80) and the size 580 x 30, so the lower left corner stays at 5 - 290 and
    // -80 - 15.
    expectRect(Rect(bar->localPosition().xy() + rect->rect().min(), rect->size()), {-285, -95, 580, 30});
    // Moves the lower left corner to the panel's; the upper right one must stay. It is at (295,
    // -65), which from the anchor at (300, -100) is (-5, 35).
    rect->setOffsetMin({0, 0});
    EXPECT_EQ(rect->offsetMax(), Vec2(-5, 35));
}

TEST_F(Widgets, theDesignSizeIsVisibleInEveryWindow) {
    auto corner = add("corner", {-10, -10}, {20, 20});
    corner->get<UiRect>()->setAnchorMin({1, 1});
    corner->get<UiRect>()->setAnchorMax({1, 1});
    // The smaller ratio to 1280 x 720 decides the scale. For 1024 x 768 it is 0.8, which gives
    // 1280 x 960; for 2400 x 1080 it is 1.5, which gives 1600 x 720.
    struct {
        Vec2 window, size;
    } cases[] = {{{1280, 720}, {1280, 720}}, {{1024, 768}, {1280, 960}}, {{2400, 1080}, {1600, 720}}};
    for (auto& c : cases) {
        Screen::resize(c.window, {{}, c.window}, 96);
        engine.frames(1);
        EXPECT_LT(distance(canvas->get<UiRect>()->size(), c.size), 0.1f) << c.window.x;
        // (10, 10) is the upper right corner of the widget and so of the canvas, and must land on
        // the corner of the window.
        Vec3 seen = camera->worldToScreen(corner->toWorld({10, 10, 0}));
        EXPECT_LT(distance(seen.xy(), c.window), 0.1f);
    }
}

TEST_F(Widgets, aCopyKeepsItsPlace) {
    auto panel = add("panel", {30, 40}, {100, 100});
    // With anchors in a corner the anchored and the local position differ, so both are compared.
    panel->get<UiRect>()->setAnchorMin({0, 0});
    panel->get<UiRect>()->setAnchorMax({0, 0});
    auto copy = instantiate(panel, canvas);
    EXPECT_EQ(copy->localPosition(), panel->localPosition());
    EXPECT_EQ(copy->get<UiRect>()->anchoredPosition(), panel->get<UiRect>()->anchoredPosition());
}

TEST_F(Widgets, aClickGoesToTheTopmostWidget) {
    int low = 0, high = 0;
    auto back = add("back", {}, {300, 300});
    back->add<Image>();
    back->add<Button>()->onClick.add([&] { ++low; });
    auto front = add("front", {100, 0}, {100, 100});
    auto label = add("label", {}, {50, 50}, front);
    label->add<Label>()->text = "Play";
    front->add<Image>();
    auto button = front->add<Button>();
    button->onClick.add([&] { ++high; });
    engine.frames(1);

    Input::simulate().tap(label);
    engine.frames(2);
    EXPECT_EQ(std::pair(low, high), std::pair(0, 1)) << "a label above it hands the touch up";
    EXPECT_TRUE(Input::touches()[0].onUi);
    // front begins at 640 + 50 = 690, so this touch reaches back alone, while 740 below is the
    // middle of front.
    tap({640, 360});
    EXPECT_EQ(std::pair(low, high), std::pair(1, 1));

    button->interactable = false;
    tap({740, 360});
    EXPECT_EQ(std::pair(low, high), std::pair(1, 1)) << "one out of use still covers what is below";
    front->add<CanvasGroup>()->takesTouches = false;
    tap({740, 360});
    EXPECT_EQ(std::pair(low, high), std::pair(2, 1));
    // Raised from code, the click gets through although the button is out of use.
    button->onClick.raise();
    EXPECT_EQ(high, 2);

    Input::simulate().press({640, 360}); // released elsewhere: no click
    engine.frames(1);
    Input::simulate().drag({10, 10});
    Input::simulate().release();
    engine.frames(2);
    EXPECT_EQ(low, 2);
}

TEST_F(Widgets, whatIsScaledToNothingLeavesTheTouches) {
    int clicks = 0;
    auto back = add("back", {}, {300, 300}), front = add("front", {}, {100, 100});
    back->add<Image>();
    back->add<Button>()->onClick.add([&] { ++clicks; });
    front->add<Image>();
    front->setLocalScale({0, 0, 1});
    engine.frames(1);
    // The point is (60, 40) from the centre, outside front even at full size. A scale of 0 can't
    // be undone, so a careless way back into front's space could make it seem hit from anywhere.
    tap({700, 400});
    EXPECT_EQ(clicks, 1);
}

TEST_F(Widgets, aSecondGraphicIsRefused) {
    auto node = add("node", {}, {10, 10});
    // The first graphic stays, and the second add hands back an empty reference.
    EXPECT_TRUE(node->add<Image>());
    EXPECT_FALSE(node->add<Label>());
    EXPECT_EQ(node->getAll<Graphic>().size(), 1u);
}

TEST_F(Widgets, ofAGroupOneToggleIsOn) {
    auto group = canvas->add<ToggleGroup>();
    auto a = add("a", {}, {10, 10})->add<Toggle>(), b = add("b", {50, 0}, {10, 10})->add<Toggle>();
    a->group = b->group = group;
    std::string changes;
    a->onChange.add([&](bool on) { changes += on ? "a" : "-"; });
    a->setOn(true);
    a->setOn(true);
    b->setOn(true);
    // Setting a on twice is told once; the "-" comes from b, which turns a off through the group.
    EXPECT_EQ(changes, "a-");
    EXPECT_FALSE(a->isOn());
}

TEST_F(Widgets, aSliderFollowsTheFinger) {
    auto node = add("slider", {}, {200, 40});
    node->add<Image>();
    auto slider = node->add<Slider>();
    slider->max = 10;
    slider->whole = true;
    engine.frames(1);
    // The slider spans 540 to 740. The press at 542 gives 0.1, rounded to 0; the drag to 692 gives
    // 7.6, rounded to 8. The two are handled in separate frames.
    Input::simulate().press({640 - 98, 360});
    Input::simulate().drag({640 + 52, 360});
    engine.frames(1);
    EXPECT_EQ(slider->value(), 0);
    engine.frames(1);
    EXPECT_EQ(slider->value(), 8);
    slider->setValue(99);
    EXPECT_EQ(slider->value(), 10);
}

TEST_F(Widgets, rowsAndGridsPlaceTheirChildren) {
    auto row = add("row", {}, {300, 100});
    auto layout = row->add<LayoutRow>();
    layout->spacing = {10, 0};
    layout->align = Align::Centre;
    auto a = add("a", {}, {50, 20}, row), hidden = add("hidden", {}, {50, 20}, row),
         b = add("b", {}, {90, 40}, row);
    hidden->setActive(false);
    Ui::layoutNow(row);
    // The hidden node takes neither room nor spacing. 50 + 10 + 90 = 150 is centred from -75 to
    // 75, so a has its middle at -50 and b at 30.
    EXPECT_EQ(a->localPosition(), Vec3(-50, 0, 0));
    EXPECT_EQ(b->localPosition(), Vec3(30, 0, 0));

    auto grid = add("grid", {}, {210, 100});
    auto cells = grid->add<LayoutGrid>();
    cells->fitSelf = true;
    for (int i = 0; i < 3; ++i) add("cell", {}, {10, 10}, grid);
    engine.frames(1);
    // The cells come out 100 x 100. Two fit into a width of 210, so three need two rows, and the
    // third stands at the left of the lower one.
    EXPECT_EQ(grid->get<UiRect>()->size(), Vec2(200, 200));
    EXPECT_EQ(grid->child(2)->localPosition(), Vec3(-50, -50, 0));
}

TEST_F(Widgets, contentScrollsWithinItsEnds) {
    auto node = add("view", {}, {200, 200}), content = add("content", {}, {200, 600}, node);
    node->add<Image>();
    auto view = node->add<ScrollView>();
    view->content = content->get<UiRect>();
    view->setPosition({0, 1});
    // 600 in a view of 200 leaves 400 to scroll: y goes from -200 at position 1 to 200 at position
    // 0. The drag by 100 below is a quarter of that, hence 0.75.
    EXPECT_EQ(content->localPosition().y, -200);
    engine.frames(1);
    Input::simulate().press({640, 300});
    engine.frames(1);
    Input::simulate().drag({640, 400});
    engine.frames(1);
    EXPECT_EQ(view->position().y, 0.75f);
    for (int pulls = 0; pulls < 50; ++pulls) {
        Input::simulate().drag({640, float(500 + pulls * 20)});
        engine.frames(1);
    }
    EXPECT_NEAR(content->localPosition().y, 200 + ScrollView::give, 5) << "gives way a little";
    Input::simulate().release();
    engine.seconds(2);
    EXPECT_NEAR(view->position().y, 0, 0.01f) << "springs back from beyond its end";
}

TEST_F(Widgets, aFingerThatLeavesAButtonScrollsTheListAroundIt) {
    auto node = add("view", {}, {200, 200}), content = add("content", {}, {200, 600}, node);
    auto view = node->add<ScrollView>();
    view->content = content->get<UiRect>();
    view->setPosition({0, 1});
    auto button = add("button", {}, {600, 600}, content);
    button->add<Image>();
    int clicks = 0;
    button->add<Button>()->onClick.add([&clicks] { ++clicks; });
    engine.frames(1);
    // Taps that slip, and pushes; a finger is as thick on a phone, whose pixels are small.
    for (auto [dpi, way, isTap] :
         {std::tuple(96, 10, true), {96, 50, false}, {450, 40, true}, {450, 80, false}}) {
        Screen::resize(Screen::size(), Screen::safeArea(), float(dpi));
        view->setPosition({0, 1});
        clicks = 0;
        Input::simulate().press({640, 300});
        engine.frames(1);
        Input::simulate().drag({640, float(300 + way)});
        engine.frames(1);
        EXPECT_EQ(view->position().y == 1, isTap) << way;
        Input::simulate().release();
        engine.frames(2);
        EXPECT_EQ(clicks, isTap) << way;
    }
}

TEST_F(Widgets, aListBringsAnyOfItsThingsIntoView) {
    auto node = add("view", {}, {200, 200}), content = add("content", {}, {200, 600}, node);
    auto view = node->add<ScrollView>();
    view->content = content->get<UiRect>();
    // The view puts the thing in its middle where it can: 0.5 + place / 400, kept within 0 and 1.
    // So -100 gives 0.25, while 280 would give 1.2 and stops at 1.
    for (auto [place, shown] : {std::pair(280.f, 1.f), {0.f, 0.5f}, {-100.f, 0.25f}, {-280.f, 0.f}}) {
        auto thing = add("thing", {0, place}, {20, 20}, content);
        view->show(thing);
        EXPECT_NEAR(view->position().y, shown, 0.001f) << place;
    }
}

}
