/*
 * Puts speech bubbles on a small stage with a camera and two people and checks where they hang,
 * how long they stay and when they give way to others. The fixture registers the stage, gives the
 * BarkConversationUI a sheet and two widgets to show, and runs a frame. The tests then show lines,
 * let game time pass and look for bubbles under the sheet. The tests of BubbleTexts need no stage
 * and call AbstractBarkBlob directly.
 */
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/barks/BarkConversationUI.h"
#include "dialogue/barks/UIBarkBlob.h"
#include "dialogue/ports/IConversationStage.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// Two people, one unit apart.
class Stage : public Scriptlet, public virtual IConversationStage {
public:
    Ref<SceneNode> captain, ilka;
    Lock forbidCameraControl() override { return {}; }
    Lock showGold() override { return {}; }
    bool isTrue(const std::string&, const std::string&) const override { return true; }
    Ref<SceneNode> barkPosition(const std::string& name, bool) const override {
        return name == "captain" ? captain : name == "ilka" ? ilka : nullptr;
    }
    std::vector<Rect> faces() const override {
        // The position is a point just over the head: for someone at 0, 0 the face reaches from
        // -0.2 to 0.2 across and from -0.6 up to -0.1.
        auto below = [](Vec3 place) { return Rect(place.x - 0.2f, place.y - 0.6f, 0.4f, 0.5f); };
        return {below(captain->position()), below(ilka->position())};
    }
    static void describe(Describe<Stage>&);
};
DESCRIBE(Stage) { d.base<Scriptlet>().implements<IConversationStage>(); }

class Bubbles : public testing::Test {
protected:
    Bubbles() {
        auto camera = SceneNode::create("Camera")->add<Camera>();
        camera->node()->tag = "MainCamera";
        camera->node()->setPosition({0, 0, -10});
        camera->size = 3.6f;
        stage = SceneNode::create("Stage")->add<Stage>();
        stage->captain = SceneNode::create("captain");
        stage->ilka = SceneNode::create("ilka");
        // Done before the BarkConversationUI is added, so that it can find the stage from its
        // first frame on.
        SceneComponentProvider::registerComponent<IConversationStage>(stage);
        ui = SceneNode::create("Bubbles")->add<Canvas>()->node()->add<BarkConversationUI>();
        ui->uiRoot = SceneNode::create("Sheet", ui->node());
        auto sheet = ui->uiRoot->add<UiRect>();
        // Anchors in opposite corners and no extra size stretch the sheet over the whole canvas.
        sheet->setAnchorMin({0, 0});
        sheet->setAnchorMax({1, 1});
        sheet->setSizeDelta({0, 0});
        ui->subtitleBlob = Assets::load<SceneNode>("Widgets/SpeechBubble");
        ui->intentionBlob = Assets::load<SceneNode>("Widgets/SignBubble");
        game.frames(1);
    }

    std::shared_ptr<Subtitle> line(const std::string& who, const std::string& text) {
        auto line = std::make_shared<Subtitle>();
        line->speakerInfo = std::make_shared<CharacterInfo>();
        // hasActiveBlob() asks by this id, so the captain is 1 in the tests.
        line->speakerInfo->id = who == "captain" ? 1 : 2;
        line->speakerInfo->nameInDatabase = who;
        line->formattedText.text = text;
        line->dialogueEntry = std::make_shared<parlivo::DialogueEntry>();
        return line;
    }
    Ref<UIBarkBlob> shown() { return ui->uiRoot->inChildren<UIBarkBlob>(); }
    Rect placeOf(const Ref<UIBarkBlob>& blob) {
        auto area = blob->node()->get<UiRect>();
        // The rect is relative to the node's own position, so both together give the lower left
        // corner on the sheet.
        return {blob->node()->localPosition().xy() + area->rect().min(), area->size()};
    }

    TestGame game{TestGame::withContent()};
    Ref<Stage> stage;
    Ref<BarkConversationUI> ui;
};

}

TEST(BubbleTexts, stayAsLongAsReadingTakes) {
    // A letter takes 0.2 seconds in short texts, but 0.1 with 30 letters and 0.09 with 100. So 30
    // letters are shown for less time than 19.
    for (auto [letters, seconds] : {std::pair(10, 2.0), {19, 3.8}, {30, 3.0}, {100, 9.0}})
        EXPECT_NEAR(AbstractBarkBlob::displayTime(std::string(size_t(letters), 'a'), 1), seconds, 1e-6);
    // Ten letters as in the first case above, 2 seconds, doubled by the second argument. In UTF-8
    // they take 17 bytes.
    EXPECT_NEAR(AbstractBarkBlob::displayTime("Якорь, да?", 2), 4, 1e-6) << "letters, not bytes";
}

TEST(BubbleTexts, areWrappedAtSpaces) {
    std::string text = "That's not lost, that is resting, as I have told you about the pier.";
    for (auto& line : Text::split(AbstractBarkBlob::wrap(text, 40), "\n")) EXPECT_LT(line.size(), 40);
    // A break takes the place of a space, so putting the spaces back gives the old text, with
    // nothing lost or added.
    EXPECT_EQ(Text::replace(AbstractBarkBlob::wrap(text, 40), "\n", " "), text);
    EXPECT_EQ(AbstractBarkBlob::wrap("Left!\nAny moment now", 40), "Left!\nAny moment now");
    // A word longer than the limit is not cut, it gets a line to itself.
    EXPECT_EQ(AbstractBarkBlob::wrap("Unputdownable book", 6), "Unputdownable\nbook");
}

TEST_F(Bubbles, tellOnceWhenTheyWereReadAndWaitWhileTheGameStands) {
    int read = 0;
    auto said = line("captain", "Any moment"); // 2 s, and 0.2 to appear
    ui->showSubtitle(said, [&] { ++read; });
    EXPECT_TRUE(ui->hasActiveBlob(1));
    game.seconds(2);
    {
        // 2 of the 2.2 seconds are over when the time is stopped, until the lock goes at the
        // brace. If these 5 seconds counted, the line would have been read already at the next
        // check.
        Lock popup = Time::hold(0);
        game.seconds(5);
    }
    EXPECT_EQ(read, 0);
    game.seconds(1);
    EXPECT_EQ(read, 1);
    ui->hideSubtitle(said);
    // The person is free at once, while the bubble itself may take up to half a second to go.
    EXPECT_FALSE(ui->hasActiveBlob(1));
    game.seconds(0.5);
    EXPECT_FALSE(shown());
}

TEST_F(Bubbles, hangBesideTheHeadThatHasNoRoomAboveIt) {
    // His face ends at 3.3, close to the upper edge, so the bubble can't go over it.
    stage->captain->setPosition({0, 3.4f, 0});
    stage->ilka->setPosition({-4, -3, 0});
    ui->showSubtitle(line("captain", "I've nearly sailed round the world. There are no right ones."), {});
    game.seconds(0.5);
    Rect place = placeOf(shown());
    // A little less than the 0.2 that the stage reports, so the bubble may touch the edge of the
    // face.
    constexpr float halfFace = 0.15f;
    // Brought onto the sheet, because placeOf() measures there. The height of 3 is within his
    // face.
    float left = ui->uiRoot->toLocal({-halfFace, 3, 0}).x, right = ui->uiRoot->toLocal({halfFace, 3, 0}).x;
    EXPECT_TRUE(place.max().x <= left || place.x >= right) << place.x << " " << place.max().x;
}

TEST_F(Bubbles, stayInTheWindowAndOffTheFacesOfOthers) {
    stage->ilka->setPosition({0.7f, 0.5f, 0}); // behind the captain, at his right
    ui->showSubtitle(line("captain", "I've nearly sailed round the world. There are no right ones."), {});
    game.seconds(0.5);
    auto blob = shown();
    // Her face begins at 0.7 - 0.2 = 0.5, to the right of him, so the bubble has to keep to the
    // left.
    EXPECT_LT(placeOf(blob).max().x, 50) << "it makes room for her";
    EXPECT_GT(placeOf(blob).y, 0) << "over his head";
    EXPECT_LE(Text::split(blob->label->text, "\n").size(), 3);
    // Out to the right, to the lower left and to the top. The bubble must be back inside after a
    // single frame, in a window of 1280 by 720 with its middle at 0.
    for (Vec3 far : {Vec3(9, 0, 0), Vec3(-9, -9, 0), Vec3(0, 9, 0)}) {
        stage->captain->setPosition(far);
        game.frames(1);
        Rect place = placeOf(blob);
        EXPECT_TRUE(place.x >= -640 && place.max().x <= 640 && place.y >= -360 && place.max().y <= 360);
    }
}

TEST_F(Bubbles, ofOnePersonReplaceEachOther) {
    ui->showIntentionBlob("captain", "soup");
    game.seconds(0.3);
    EXPECT_TRUE(ui->uiRoot->inChildren<AbstractBarkIntentionBlob>());
    ui->showSubtitle(line("captain", "Soup!"), {});
    // Ilka's line comes between two of the captain's and must outlast the change, as only bubbles
    // of the same person replace each other.
    ui->showSubtitle(line("ilka", "Now?"), {});
    ui->showSubtitle(line("captain", "Always!"), {});
    // Time for the replaced bubbles to vanish, as they would be found under the sheet until then.
    game.seconds(0.5);
    EXPECT_FALSE(ui->uiRoot->inChildren<AbstractBarkIntentionBlob>());
    std::set<std::string> texts;
    for (auto& blob : ui->uiRoot->allInChildren<UIBarkBlob>()) texts.insert(blob->label->text);
    EXPECT_EQ(texts, (std::set<std::string>{"Now?", "Always!"}));
}

}
