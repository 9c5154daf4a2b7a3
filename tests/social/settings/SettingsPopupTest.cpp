// The settings behind the gear, as a player opens them.
#include "core/acts/Act.h"
#include "core/ports/INotificationManager.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/GameSettings.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Prefs.h"
#include "engine/device/sdk/Sdk.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "lobby/scenarios/RateRecord.h"
#include "lobby/variants/LocalizationSelector.h"
#include "social/settings/FMSettingsPopup.h"
#include "social/spare/IOSReviewRequest.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/ScrollSettingsPanel.h"

#include <gtest/gtest.h>

namespace game {

// Brings the game to the lobby the way a start does, with the settings still closed. The members
// after the constructor stand for the player's fingers: each waits long enough for the popup to
// finish moving.
class SettingsPopupTest : public testing::Test {
protected:
    explicit SettingsPopupTest(int won = 0) {
        // The won levels have to be in place before the first scene loads, so that the lobby is
        // built for a player who has got that far.
        if (won) Act::of({"won", std::to_string(won)})->begin();
        Scenes::load("Preloader");
        // 96 frames, with the first talk attended to before each of them rather than once at the
        // end.
        for (int i = 0; i < 64 * 1.5; ++i) hearFirstTalk(), game.frames(1);
        breakOffTalk();
        leaveParcelsAlone();
        Scenes::load("Lobby");
        game.seconds(2);
        popups = PopupManager::instance();
    }
    // The motor set by a test is kept outside the fixture, so the plain one is put back for the
    // tests that follow.
    ~SettingsPopupTest() override { Sdk::set(std::make_unique<VibratorSdk>()); }

    void tap(const Ref<SceneNode>& node) {
        Input::simulate().tap(node);
        game.seconds(0.8);
    }
    // The page is chosen in the opened callback, as the popup has to exist before it can be told.
    // Page 1 is the one called Settings.
    Ref<SceneNode> open(int page) {
        popups->openPopup("SettingsPopup/settingsPopup",
                          {.opened = [=](const Ref<Popup>& popup) { popup->objectiveInit({page}); }});
        game.seconds(1);
        return popups->activePopup()->node()->at("Panel");
    }
    void close() {
        popups->closeActivePopup();
        game.seconds(0.8);
    }

    TestGame game{TestGame::withContent()};
    Ref<PopupManager> popups;
};

// The same start with 24 levels won.
class FarPlayersSettingsTest : public SettingsPopupTest {
protected:
    FarPlayersSettingsTest() : SettingsPopupTest(24) {}
};

TEST_F(SettingsPopupTest, standsBehindTheGear) {
    auto sheet = Scenes::find<ScrollSettingsPanel>()->node();
    tap(sheet->at("Gear"));
    tap(sheet->at("Open/Sheet/Lines/More"));
    ASSERT_TRUE(popups->isPopupActive("SettingsPopup/settingsPopup"));
    auto panel = popups->activePopup()->node()->at("Panel");
    // Joins the names of all active pages, so two pages shown at once would give MeSettings and
    // fail the comparison.
    auto shown = [&] {
        std::string pages;
        for (const char* page : {"Me", "Settings", "Data"})
            if (panel->at(page)->isActive()) pages += page;
        return pages;
    };
    EXPECT_EQ(shown(), "Me");
    tap(panel->at("Shut/Settings"));
    EXPECT_EQ(shown(), "Settings");
    tap(panel->at("Settings/Switches/Sound/Toggle"));
    EXPECT_FALSE(ComponentProvider::getProviderComponent<GameSettings>()->sound());
    // The lobby's sheet has a sound switch of its own, which must follow the one in the popup.
    EXPECT_FALSE(sheet->at("Open/Sheet/Lines/Sound/Toggle")->get<Toggle>()->isOn());
    tap(panel->at("Settings/Switches/Notifications/Toggle"));
    EXPECT_FALSE(D::i<INotificationManager>()->notificationOn());
    tap(panel->at("Shut/Data"));
    EXPECT_EQ(shown(), "Data");
}

TEST_F(SettingsPopupTest, hasNoLineForWhatIsMissing) {
    // Opens the popup anew each time, since the lines are looked at after opening. The states are
    // read before it closes.
    auto seen = [&] {
        auto page = open(1)->at("Settings");
        bool all[] = {page->at("Switches/Vibration")->isActive(), page->at("Entries/Write")->isActive()};
        close();
        return std::vector<bool>(std::begin(all), std::end(all));
    };
    EXPECT_EQ(seen(), (std::vector<bool>{false, false}));
    // A motor that says it is there brings the vibration line, and an address for support brings
    // the line for writing.
    struct Motor : VibratorSdk {
        bool isThere() const override { return true; }
    };
    Sdk::set(std::make_unique<Motor>());
    CustomBuildSettings::instance()->supportAddress = "help@game.example";
    EXPECT_EQ(seen(), (std::vector<bool>{true, true}));
}

TEST_F(SettingsPopupTest, starsGoIntoTheRecordOfTheLobby) {
    CustomBuildSettings::instance()->supportAddress = "";
    // The record starts with a count of 2, stored as text. The key is spelled just as the record
    // has it.
    D::i<PersistentPrefsManager>()->set(RateRecord::prefsKey, R"({"RateShoWCount":"2"})");
    tap(open(1)->at("Settings/Entries/Rate"));
    auto question = popups->activePopup()->node()->at("Panel");
    tap(question->at("Stars/Star2"));
    tap(question->at("Done"));
    EXPECT_TRUE(popups->isPopupActive("SettingsPopup/settingsPopup"))
        << "without an address there is no form";
    auto record = D::i<PersistentPrefsManager>()->getJSON(RateRecord::prefsKey);
    EXPECT_EQ(RateRecord::number(record, RateRecord::lastStars), 2);
    // Still 2: stars given from the settings are added to the record without counting as another
    // showing, and without wiping what was there.
    EXPECT_EQ(RateRecord::number(record, RateRecord::showCount), 2);
}

// All that is there after a fresh start in the other language, too.
TEST_F(FarPlayersSettingsTest, anotherLanguageChangesAllThatIsOnTheScreenWithinAFrame) {
    using Texts = std::map<std::string, std::string>;
    // Collects each visible, non-empty label under its path from the root of the scene. Paths stay
    // the same when the scene is loaded again, so two collections can be compared entry by entry.
    auto texts = [] {
        Texts all;
        for (auto& label : Scenes::findAll<Label>())
            if (label->node()->isActiveInTree() && !label->text.empty()) {
                std::string path;
                for (SceneNode* node = label->node().get(); node; node = node->parent().get())
                    path = node->name + "/" + path;
                all[path] = label->text;
            }
        return all;
    };
    for (int page : {0, 1, 2}) {
        // Each round ends in Russian, so English has to be set again before the popup opens.
        Localization::setLanguage("English");
        open(page);
        Localization::setLanguage("Russian");
        // A single frame is all the time the open popup and the lobby behind it have to change
        // their texts.
        game.frames(1);
        Texts changed = texts();
        close();
        // Loading the lobby again builds every label in Russian from the start, which is the
        // measure for the switched ones.
        Scenes::load("Lobby");
        game.seconds(2);
        open(page);
        Texts fresh = texts();
        // Guards against comparing next to nothing, which would pass without showing anything.
        EXPECT_GT(fresh.size(), 15u);
        for (auto& [path, text] : fresh)
            EXPECT_EQ(changed.contains(path) ? changed[path] : text, text) << path;
        close();
    }
}

TEST_F(SettingsPopupTest, aChosenLanguageIsThereAfterARestart) {
    open(1);
    popups->openPopup("SettingsPopup/changeLanguage");
    game.seconds(1);
    auto languages = popups->activePopup()->node()->at("Panel/Languages");
    EXPECT_FALSE(languages->at("German")->isActive()) << "the game has no texts in it";
    tap(languages->at("Russian"));
    // The stored number is checked as well as the language after the reset, which covers both
    // halves: the tap writes the choice, and a new start reads it back.
    EXPECT_EQ(Prefs::getInt(LocalizationSelector::prefsKey), 30);
    Localization::reset(); // as a new start does
    EXPECT_EQ(Localization::language(), "Russian");
}

TEST_F(SettingsPopupTest, nobodyIsAskedForAReviewHere) {
    SceneNode::create("Review")->add<IOSReviewRequest>()->request();
    // Also holds the lobby to opening no popup by itself, as the count includes any that came with
    // the start.
    EXPECT_EQ(popups->popupCount(), 0);
}

}
