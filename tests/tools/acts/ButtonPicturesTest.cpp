// What is drawn for a button belongs to it: a finger on any of its pictures and words reaches it.
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"
#include "engine/ui/UiRect.h"
#include "lobby/scenarios/Visit.h"
#include "tests/shop/special/Visits.h"
#include "tests/support/PlayedActs.h"

namespace game {

namespace {

// Touches each visible picture and text of a button near both ends and asks whether the button is
// what the finger has got hold of. deafPictures does this for all usable buttons below a node and
// returns the paths of the parts that fail, so an empty list is what the tests want. Each touch is
// cancelled before it becomes a click, so the screen stays as it is while it is searched. The
// fixture first clears the island of windows, and the tests then bring up the island, a level or a
// window.
bool isSeen(const Graphic& graphic) {
    auto* image = dynamic_cast<const Image*>(&graphic);
    auto* label = dynamic_cast<const Label*>(&graphic);
    return graphic.isActive() && graphic.tint().a > 0.1f &&
           ((image && image->sprite) || (label && !label->text.empty()));
}

// The thing that a finger at this point would press; the finger doesn't stay.
Ref<IPointer> touchedAt(Vec2 point, TestEngine& engine) {
    constexpr int finger = 5;
    Input::add({.kind = InputEvent::Kind::Press, .finger = finger, .point = point});
    // Input is handled in a frame, so the press needs one before the selection can be read, and
    // the cancel needs another before the next touch.
    engine.frames(1);
    auto node = Ui::selected();
    Input::add({.kind = InputEvent::Kind::Cancel, .finger = finger, .point = point});
    engine.frames(1);
    return node ? node->inParents<IPointer>() : nullptr;
}

// Climbs from the node to the button, so the node has to be the button or lie below it. An icon in
// a frame gives "Play/Frame/Icon".
std::string pathOf(const SceneNode& node, const SceneNode& button) {
    return &node == &button ? button.name : pathOf(*node.parent(), button) + "/" + node.name;
}

bool isReached(const Graphic& graphic, const Ref<Selectable>& button, TestEngine& engine) {
    auto cameras = Camera::all();
    // Searched from the back, so that of several cameras that see this layer the last one counts.
    // One of them has to see it, as the result is used without a check.
    auto camera = std::find_if(cameras.rbegin(), cameras.rend(),
                               [&](auto& one) { return one->sees(graphic.node()->layer); });
    Rect rect = graphic.rect();
    return std::ranges::all_of(std::array{0.2f, 0.8f}, [&](float x) { // near its left and its right end
        // At half height and at 0.2 and 0.8 of the width: a picture from 10 to 110 is touched at
        // 30 and at 90. The very edge is left out.
        Vec3 place = graphic.node()->toWorld({rect.x + rect.width * x, rect.centre().y, 0});
        return touchedAt((*camera)->worldToScreen(place).xy(), engine) == button.as<IPointer>();
    });
}

// Of the buttons on or below this node that can be touched at all: where a finger reaches something else.
std::vector<std::string> deafPictures(const Ref<SceneNode>& root, TestEngine& engine) {
    std::vector<std::string> deaf;
    for (auto& button : root->allInChildren<Selectable>()) {
        if (!button->isUsable() || button.as<Slider>()) continue; // those only show how far something is
        std::vector<std::string> ofButton;
        size_t count = 0;
        for (auto& graphic : button->node()->allInChildren<Graphic>()) {
            // A button can contain another one; what is drawn for the inner one is judged with
            // that one and not here.
            if (!isSeen(*graphic) || graphic->node()->inParents<Selectable>() != button) continue;
            ++count;
            if (!isReached(*graphic, button, engine))
                ofButton.push_back(pathOf(*graphic->node(), *button->node()));
        }
        // If no part is reached, something lies over the whole button or it is out of sight, and
        // it is left out. One deaf picture of three is reported, three of three are not.
        if (ofButton.size() < count) deaf.insert(deaf.end(), ofButton.begin(), ofButton.end());
    }
    return deaf;
}

}

class ButtonPicturesTest : public testing::Test {
protected:
    ButtonPicturesTest() {
        Visit::instance()->allow(0); // no window comes by itself any more
        // A window that was already on its way gets time to open, so that the loop finds it and
        // closes it too.
        play.engine.seconds(2);
        while (PopupManager::instance()->isPopupOpenedOrOpening()) play.close();
    }
    void act(const char* what) {
        playActs(play.engine, what);
        // Windows and scenes need time to come to rest; a touch during their movement would miss.
        play.engine.seconds(2);
    }
    Visits play{47};
};

TEST_F(ButtonPicturesTest, takeTouchesOnTheIsland) {
    // Compared with an empty list instead of asking whether it is empty, so that a failure prints
    // the paths.
    EXPECT_EQ(deafPictures(Scenes::find<LobbyIconContainerManager>()->node(), play.engine),
              std::vector<std::string>());
}

TEST_F(ButtonPicturesTest, takeTouchesInALevel) {
    for (auto* step : {"press Play", "press Play", "wait 0"}) act(step);
    // Without this the canvases of the lobby would be searched if the level hadn't begun.
    ASSERT_TRUE(S::di<AbstractInGameCycleController>());
    for (auto& canvas : Scenes::findAll<Canvas>())
        EXPECT_EQ(deafPictures(canvas->node(), play.engine), std::vector<std::string>());
}

TEST_F(ButtonPicturesTest, takeTouchesInWindows) {
    // Each of these has to end with an open window. It is closed again at the end of the round, so
    // that the next one starts from the island.
    for (auto* way : {"press Play", "press Tasks", "press Lives", "press Gold", "open settingsPopup",
                      "open friends", "open boostHammer", "open buyHornPopup", "offer two_crates",
                      "open PreLosePopup", "event battlePass", "event buoys"}) {
        SCOPED_TRACE(way);
        act(way);
        auto window = PopupManager::instance()->activePopup();
        ASSERT_TRUE(window);
        EXPECT_EQ(deafPictures(window->node(), play.engine), std::vector<std::string>());
        while (PopupManager::instance()->isPopupOpenedOrOpening()) play.close();
    }
}

TEST_F(ButtonPicturesTest, aSwitchOfTheSettingsIsSwitchedByItsWords) {
    act("open settingsPopup");
    act("press Settings");
    auto toggle = PopupManager::instance()->activePopup()->node()->allInChildren<Toggle>().at(0);
    bool before = toggle->isOn();
    // The words are a neighbour of the switch, not a part of it, so they are found through the
    // parent.
    Input::simulate().tap(toggle->node()->parent()->child("Text"));
    play.engine.frames(3);
    EXPECT_NE(toggle->isOn(), before);
    // A tap on the switch itself has to turn it back, which also shows that one tap doesn't switch
    // twice.
    Input::simulate().tap(toggle->node());
    play.engine.frames(3);
    EXPECT_EQ(toggle->isOn(), before);
}

}
