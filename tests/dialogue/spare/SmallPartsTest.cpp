/*
 * Tests small, independent parts of the dialogue screens. The first three tests check pure
 * geometry with plain numbers and need no game. The others build a few nodes by hand, let game
 * time pass and look at what is shown or gone. Where a component needs other parts, its node stays
 * inactive until they are assigned.
 */
#include "dialogue/barks/TextBlobs.h"
#include "dialogue/spare/AlwaysFaceCamera.h"
#include "dialogue/spare/NavigateOnMouseClick.h"
#include "dialogue/spare/ScaledRect.h"
#include "dialogue/spare/SlideEffect.h"
#include "dialogue/spare/VexelUIBarkUI.h"
#include "dialogue/spare/VexelUIDialogueUI.h"
#include "dialogue/spare/VexelUIResponseButton.h"
#include "engine/draw/Camera.h"
#include "tests/support/TestGame.h"
#include "ui/tweens/PropertyTweeners.h"

#include <gtest/gtest.h>

namespace game {

TEST(ScaledRect, liesAtItsPointOfTheScreen) {
    ScaledRect rect;
    rect.origin = rect.alignment = ScaledRectAlignment::MiddleCenter;
    rect.width = rect.height = ScaledValue::fromNormalizedValue(0.5f);
    // Half of 1000 by 800 is 500 by 400, and centred that leaves 250 on the left and 200 above.
    EXPECT_EQ(rect.getPixelRect({1000, 800}), Rect(250, 200, 500, 400));
    rect.width = ScaledValue::fromNormalizedValue(0.1f);
    rect.minPixelWidth = 300;
    rect.origin = rect.alignment = ScaledRectAlignment::BottomRight;
    // A tenth of the width would be 100 pixels, which the minimum raises to 300. The right edge
    // stays at 1000, so the rectangle begins at 700.
    EXPECT_EQ(rect.getPixelRect({1000, 800}), Rect(700, 400, 300, 400));
    EXPECT_EQ(ScaledRect::wholeScreen().getPixelRect({1000, 800}), Rect(0, 0, 1000, 800));
}

TEST(SlideEffect, beginsWhollyBeyondTheEdge) {
    using enum SlideEffect::SlideDirection;
    // Here y counts upwards. Leaving by the bottom takes 50 + 80 = 130 down, by the top 720 - 50 =
    // 670 up. To the left it is 100 + 300 = 400, and to the right 1280 - 100 = 1180.
    Rect area(100, 50, 300, 80);
    EXPECT_EQ(SlideEffect::wayOut(FromBottom, area, {1280, 720}), Vec2(0, -130));
    EXPECT_EQ(SlideEffect::wayOut(FromTop, area, {1280, 720}), Vec2(0, 670));
    EXPECT_EQ(SlideEffect::wayOut(FromLeft, area, {1280, 720}), Vec2(-400, 0));
    EXPECT_EQ(SlideEffect::wayOut(FromRight, area, {1280, 720}), Vec2(1180, 0));
}

TEST(NavigateOnMouseClick, findsTheGroundUnderThePointer) {
    // The ray starts at height 10 and sinks by 1 for each step along z. Down to height 2 it takes
    // 8 steps, hence z = 8.
    auto place = NavigateOnMouseClick::groundPoint({{1, 10, 0}, {0, -1, 1}}, 2);
    ASSERT_TRUE(place);
    EXPECT_EQ(*place, Vec3(1, 2, 8));
    // A ray that rises from above the ground doesn't meet it, and the result is empty.
    EXPECT_FALSE(NavigateOnMouseClick::groundPoint({{1, 10, 0}, {0, 1, 1}}, 2));
}

TEST(AlwaysFaceCamera, turnsToItAndStaysUprightIfWanted) {
    TestGame game;
    auto camera = SceneNode::create("Camera");
    camera->add<Camera>();
    camera->tag = "MainCamera";
    camera->setPosition({0, 10, 10});
    auto sign = SceneNode::create("Sign")->add<AlwaysFaceCamera>();
    game.frames(2);
    // The camera is as high above the sign as it is far away, so the sign's forward direction
    // tilts by about 45 degrees and its y is near 0.7. Upright, that y must be 0.
    EXPECT_GT(sign->node()->directionToWorld({0, 0, 1}).y, 0.5f);
    sign->yAxisOnly = true;
    game.frames(1);
    EXPECT_NEAR(sign->node()->directionToWorld({0, 0, 1}).y, 0, 1e-5f);
}

TEST(VexelUIBarkUI, showsARemarkForAWhile) {
    TestGame game;
    auto node = SceneNode::create("Bubble");
    node->setActive(false);
    auto bubble = node->add<VexelUIBarkUI>();
    auto panel = SceneNode::create("Panel", node);
    bubble->panel = panel->add<Image>();
    bubble->barkText = SceneNode::create("Text", panel)->add<Label>();
    bubble->duration = 1;
    node->setActive(true);
    game.frames(1);
    // Waking hides the panel, though nobody has asked for a remark yet.
    EXPECT_FALSE(panel->isActive());
    auto subtitle = std::make_shared<Subtitle>();
    subtitle->formattedText.text = "Full sail!";
    bubble->bark(subtitle);
    EXPECT_EQ(bubble->barkText->text, "Full sail!");
    EXPECT_TRUE(panel->isActive() && bubble->isPlaying());
    game.seconds(1.1);
    EXPECT_FALSE(panel->isActive() || bubble->isPlaying());
}

TEST(TextBlob, goesWhenItIsHidden) {
    TestGame game;
    auto blob = SceneNode::create("Blob")->add<SimpleTextBlob>();
    blob->label = blob->node()->add<Label>();
    blob->tween = blob->node()->add<TweenPosition>();
    blob->tween->duration = 0.5f;
    blob->show("Thirty years later");
    EXPECT_EQ(blob->label->text, "Thirty years later");
    game.seconds(0.6);
    int hidden = 0;
    blob->hide([&] { ++hidden; });
    // Hiding lasts as long as the tween, 0.5 seconds. After 0.3 the blob still exists, and after
    // 0.7 it is destroyed, its reference reads as empty and the callback has run once.
    game.seconds(0.3);
    EXPECT_TRUE(blob);
    game.seconds(0.4);
    EXPECT_FALSE(blob);
    EXPECT_EQ(hidden, 1);
}

TEST(VexelUIDialogueUI, makesAButtonForEachAnswerAndTakesThemAway) {
    TestGame game;
    auto node = SceneNode::create("Screen");
    node->setActive(false);
    auto ui = node->add<VexelUIDialogueUI>();
    auto& menu = ui->dialogue.responseMenu();
    menu.buttonTemplateHolder = SceneNode::create("Answers", node);
    // The template hangs beside the holder and not in it, so the holder's children are the copies
    // alone: exactly 4 with the answers shown and 0 afterwards.
    auto button = SceneNode::create("Answer", node);
    menu.buttonTemplate = button->add<VexelUIResponseButton>();
    menu.buttonTemplate->button = button->add<Button>();
    menu.buttonTemplate->label = button->add<Label>();
    node->setActive(true);
    game.frames(2);

    ConversationState::Responses answers;
    for (std::string text : {"Yes", "No", "Why?", "Who asks?"}) {
        answers.push_back(std::make_shared<Response>());
        answers.back()->formattedText.text = text;
        answers.back()->destinationEntry = std::make_shared<parlivo::DialogueEntry>();
    }
    int chosen = -1;
    ui->selectedResponseHandler.add({ui, [&](const SelectedResponseEventArgs& choice) {
                                         // Responses are compared by pointer, so the index tells
                                         // which of the objects came back, whatever its text.
                                         chosen = int(std::ranges::find(answers, choice.response) -
                                                      answers.begin());
                                     }});
    ui->open();
    ui->showResponses(nullptr, answers, 0);
    game.seconds(1);
    // An ASSERT, because the lines below reach for the fourth button and must not run without it.
    ASSERT_EQ(menu.buttonTemplateHolder->childCount(), 4);
    EXPECT_EQ(menu.buttons[3]->text(), "Who asks?");
    menu.buttons[3]->onClick();
    EXPECT_EQ(chosen, 3);
    ui->hideResponses();
    game.frames(2);
    EXPECT_EQ(menu.buttonTemplateHolder->childCount(), 0);
}

}
