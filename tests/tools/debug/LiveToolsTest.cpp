/*
 * Exercises the tools for events, offers, tournaments, lessons and the island itself, and checks
 * their effect on the state that the game reads. Tools are reached in two ways: through acts
 * played as text, and through components that a test puts on a node and calls directly. Stored
 * values are written or read through PersistentPrefsManager with the keys that the tools use. Many
 * effects come only with later frames, so game time is let pass between an act and its check.
 */
#include "core/ports/IDayTime.h"
#include "core/ports/ILoadedBundles.h"
#include "core/ports/Toast.h"
#include "data/profile/UserProfileController.h"
#include "engine/base/Describe.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Toggle.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "lobby/camera/CameraController.h"
#include "shop/special/SpecialOfferManager.h"
#include "shop/special/SpecialOfferUserData.h"
#include "tests/tools/debug/ToolsOnIsland.h"
#include "tools/debug/DebugToolsProvider.h"
#include "tools/debug/ToolHand.h"
#include "tools/debug/ToolWords.h"
#include "tools/debug/island/IslandTools.h"
#include "tools/debug/live/DebugToolsForTournaments.h"
#include "tools/debug/live/OfferTools.h"
#include "tools/debug/live/ProgressionTools.h"
#include "tools/debug/live/SpecialOffers.h"
#include "ui/popups/IPopupManager.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// A tool with one control of each kind, a text, a list and a toggle, made to see whether words
// survive the way from controls to a written act and back. boil() first reports the press to
// ToolHand and then stores the words that its controls hold.
class Kettle : public BaseDebugComponent {
public:
    // Static, because the kettle that the played act works on is not the one that the test made
    // and destroyed.
    static inline std::vector<std::string> boiled;

    Ref<InputField> tea;
    Ref<DropDown> cup;
    Ref<Toggle> isHot;

    void boil() {
        ToolHand::tell(*this, "Boil");
        boiled = ToolWords::of(*this);
    }
    static void describe(Describe<Kettle>&);
};
// The words follow the order of these fields: tea, cup, isHot. "Boil" is the same name that boil()
// gives to ToolHand, so the written act can lead back to this call.
DESCRIBE(Kettle) {
    d.base<BaseDebugComponent>();
    d.field("tea", &Kettle::tea);
    d.field("cup", &Kettle::cup);
    d.field("isHot", &Kettle::isHot);
    d.call("Boil", &Kettle::boil);
}

// Counts how often its loading gets through. The count goes up only after the second has passed,
// so an interrupted load leaves it as it was.
class SlowTool : public DebugSceneDependedTool {
public:
    int loaded = 0;

protected:
    Steplet loadingSteplet() override {
        co_yield Seconds{1};
        ++loaded;
    }
    void turnOff() override {}
};

class LiveToolsTest : public ToolsOnIsland {
protected:
    template<class T> static Ref<T> tool() { return SceneNode::create("Tool")->add<T>(); }
    static Ref<InputField> field(const std::string& text) {
        auto field = SceneNode::create("Field")->add<InputField>();
        field->setText(text);
        return field;
    }
};

}

// Goes full circle: a press writes an act to the log, a real shell reads it as an argument, and
// playing what the shell hands over must give the tool the same words.
TEST_F(LiveToolsTest, whatAPressWritesDoesTheSameBehindAShell) {
    std::string written;
    Action<std::string, std::string, Log::Level> listen = [&](const std::string& text, const std::string&,
                                                              Log::Level) {
        // Seven is the length of "--play ", so what is kept is the act just as it would be pasted
        // behind a program's name.
        if (size_t at = text.find("--play "); at != text.npos) written = text.substr(at + 7);
    };
    // The listener writes to a local string, so it has to be removed again before this test ends.
    DebugConsole::logMessageReceivedThreaded.add(listen);
    // Quotes, a dollar sign, backticks and a backslash mean something to a shell, and the
    // semicolon parts one act from the next. All must arrive as plain text.
    const std::vector<std::string> words{"it's \"$HOME\" `ls` \\; late", "blue", "on"};
    auto kettle = tool<Kettle>();
    // Nobody has linked the kettle's controls here, so they have to be made before words can be
    // put into them.
    ToolWords::makeMissing(*kettle);
    ToolWords::put(*kettle, words);
    kettle->boil();
    DebugConsole::logMessageReceivedThreaded.remove(listen);
    destroyNow(kettle->node());

    std::string read(200, '\0');
    // printf prints its arguments without anything between them. If the quoting let the act fall
    // apart into several arguments, the spaces would be lost and the words below would differ.
    auto* shell = popen(("printf %s " + written).c_str(), "r");
    read.resize(fread(read.data(), 1, read.size(), shell));
    pclose(shell);
    // Otherwise the words of the first press would still be there and the comparison would hold
    // even if the act did nothing.
    Kettle::boiled.clear();
    play(read);
    EXPECT_EQ(Kettle::boiled, words) << written;
}

TEST_F(LiveToolsTest, keysOpenAndCloseThePanelAndTheQuickMenu) {
    instantiate(D::i<ILoadedBundles>()->loadAssetFromBundle<SceneNode>({"Tools", "Tools", "tools"}));
    game->seconds(1);
    auto press = [&](Key key) {
        Input::simulate().key(key);
        game->seconds(0.5);
    };
    auto isSeen = [](const char* button) { return bool(Scenes::findByName(button)); };
    // Each key both opens and closes, so four presses must show the closing button, hide it, show
    // it and hide it again.
    for (auto [key, button] : {std::pair(Key::F1, "ClosePanel"), std::pair(Key::F2, "CloseMenu")})
        for (bool isOpen : {true, false, true, false}) {
            press(key);
            EXPECT_EQ(isSeen(button), isOpen) << button;
        }
}

TEST_F(LiveToolsTest, whatAClosedTabHasInterruptedGoesOnWhenItOpens) {
    auto slow = tool<SlowTool>();
    game->frames(5);
    // Five frames let the loading begin but not end. The two closed seconds are longer than the
    // one it needs, so a count of 0 shows that it stood still.
    slow->node()->setActive(false);
    game->seconds(2);
    EXPECT_EQ(slow->loaded, 0);
    slow->node()->setActive(true);
    game->seconds(2);
    EXPECT_EQ(slow->loaded, 1);
}

TEST_F(LiveToolsTest, anEventLastsAsLongAsItWasAskedFor) {
    auto event = D::i<SinglePlayerEventManager>()->getEventByName("collect");
    // The event is switched off first, because starting one that already runs is refused, as the
    // check below shows.
    play("event collect off; event collect 1 hour");
    game->seconds(1);
    EXPECT_TRUE(event->isReallyActivated());
    EXPECT_THROW(play("event collect 1 hour"), Error) << "it runs already";
    play("event collect at 6");
    EXPECT_EQ(event->levelsProgress(), 6);
    // The clock is moved instead of waiting: 59 minutes leave the event running, and one more
    // completes its hour. The two seconds after each step let the game notice.
    DateTimeProvider::setNow(DateTimeProvider::now() + std::chrono::minutes(59));
    game->seconds(2);
    EXPECT_FALSE(event->isFinished());
    DateTimeProvider::setNow(DateTimeProvider::now() + std::chrono::minutes(1));
    game->seconds(2);
    EXPECT_TRUE(event->isFinished() || !event->isActive());
}

TEST_F(LiveToolsTest, whatNobodyUnderstandsIsRefused) {
    // These begin with words that acts know, such as "event", "tool" and "quest", so it is the
    // rest that is refused. A span of "0 hours" is well formed and still counts as nonsense.
    for (auto text :
         {"event collect soon", "event collect 0 hours", "event collect at noon", "thing hut golden",
          "tool LobbyFxSwitcher SetFog", "film Nowhere", "dark many", "quest pier_plank Failure"})
        EXPECT_THROW(play(text), Error) << text;
}

TEST_F(LiveToolsTest, specialOffersAreForgottenWithOrWithoutTheirPauses) {
    auto offer = D::i<SpecialOfferManager>()->getAllSpecialOffers().at(0);
    auto prefs = D::i<PersistentPrefsManager>();
    std::string pause = offer->name + SpecialOfferUserData::cooldownEndedTimestampKey;
    prefs->setInt(pause, 7);
    prefs->setInt(offer->name + SpecialOfferUserData::boughtProductsMaskKey, 3);
    // Without the pauses only the mask of bought products goes to 0 and the 7 stays; with true the
    // pause goes to 0 as well. The default of -1 tells a written 0 from a missing key.
    SpecialOffers::forget(false);
    EXPECT_EQ(prefs->getInt(offer->name + SpecialOfferUserData::boughtProductsMaskKey, -1), 0);
    EXPECT_EQ(prefs->getInt(pause, -1), 7);
    SpecialOffers::forget(true);
    EXPECT_EQ(prefs->getInt(pause, -1), 0);
}

TEST_F(LiveToolsTest, smallToolsDoTheirOneThing) {
    auto payer = tool<DebugToolNyOfferSegmentChanger>();
    payer->offerName = field(D::i<SpecialOfferManager>()->getAllSpecialOffers().at(0)->name);
    payer->purchaseCountText = field("4");
    payer->avgBillText = field("2.5");
    // Four purchases at 2.5 each make the 10 that is expected as money spent. The empty field must
    // be read as 0 and not stop the tool.
    payer->maxBillText = field("");
    payer->onClick();
    auto profile = UserProfileController::instance()->userProfile();
    EXPECT_EQ(profile->amountMoneySpentUsd(), 10);
    EXPECT_EQ(profile->maxOrderValue(), 0);

    auto lessons = tool<ResetValentinesTutorials>();
    // Resetting from lesson 3 writes -1 for lessons 3 and 5, while lesson 2, which comes before,
    // gets no key at all.
    lessons->startTutorForReset = field("3");
    lessons->onClick();
    auto prefs = D::i<PersistentPrefsManager>();
    EXPECT_FALSE(prefs->hasKey("valentinetl2"));
    for (auto key : {"valentinetl3", "valentinetl5"}) EXPECT_EQ(prefs->getInt(key, 0), -1) << key;

    // Clears older news, so that the first log below is the one from this tool.
    Toast::takeNews();
    tool<SkipChestWaitng>()->skipWaiting();
    EXPECT_EQ(Toast::takeNews().newLogs.at(0).message, "Not implemented");

    auto league = tool<DebugTournamentSetLeague>();
    // With nothing chosen in the list the press must start no work; only after "Silver" is chosen
    // does the hand become busy.
    league->inputList = SceneNode::create("List")->add<DropDown>();
    league->inputList->options = {"Bronze", "Silver"};
    league->onButtonClick(); // none is chosen
    EXPECT_FALSE(ToolHand::isBusy());
    league->inputList->setValue(1);
    league->onButtonClick();
    EXPECT_TRUE(ToolHand::isBusy());

    auto offer = D::i<SpecialOfferManager>()->getAllSpecialOffers().at(0);
    std::string bought = offer->name + SpecialOfferUserData::boughtProductsMaskKey;
    D::i<PersistentPrefsManager>()->setInt(bought, 3);
    tool<SpecialOfferResetter>()->ressetSpecialOffer();
    EXPECT_EQ(prefs->getInt(bought, -1), 0);

    tool<DebugToolsFBOffersInfo>()->showOfferInfo();
    game->seconds(1);
    ASSERT_TRUE(D::i<IPopupManager>()->isPopupActive("MessagePopup"));
    // The window is closed again so that the tools below run with nothing open in front of the
    // island.
    D::i<IPopupManager>()->closePopup(D::i<IPopupManager>()->activePopup());
    game->seconds(1);

    play("tool CameraControllerDebugController SetZoom 1.5");
    EXPECT_EQ(S::di<CameraController>()->cameraZoomMult, 1.5f);
    play("tool LobbyFxSwitcher SetNight");
    game->seconds(0.2);
    EXPECT_FALSE(S::di<IDayTime>()->isDay());
}

TEST_F(LiveToolsTest, thereAreMoreCaptainsAndFewer) {
    auto captains = [] {
        return std::ranges::count_if(Scenes::findAll<IsoAlive>(),
                                     [](auto& person) { return person->name.starts_with("captain"); });
    };
    // Drops what earlier steps have reported, so the check at the end speaks only of adding and
    // removing captains.
    errors.clear();
    int expected = 1;
    // From one captain the numbers go 2, 3, 2, 1, 0, 1, 2: adding must also work when none is
    // left. The expected number is carried along inside the check.
    for (int change : {1, 1, -1, -1, -1, 1, 1}) {
        play(change > 0 ? "tool RuxaTestController AddRuxa" : "tool RuxaTestController DisableRuxa");
        game->seconds(1);
        EXPECT_EQ(captains(), expected += change);
    }
    game->seconds(20); // they are saved from time to time
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(LiveToolsTest, theMenuOfTheIslandHoldsItsCamera) {
    auto blueprint = D::i<ILoadedBundles>()->loadAssetFromBundle<SceneNode>({"Menus", "Menus", "tools"});
    auto menus = instantiate(blueprint)->get<DebugToolsProvider>();
    game->frames(3);
    auto camera = S::di<CameraController>();
    ASSERT_TRUE(camera->isUseCamera());
    // The second round shows that closing the menu gives the camera back in a state from which the
    // menu can take it again.
    for (int i = 0; i < 2; i++) {
        menus->activateTools();
        EXPECT_FALSE(camera->isUseCamera());
        menus->onCloseMenu();
        EXPECT_TRUE(camera->isUseCamera());
    }
}

}
