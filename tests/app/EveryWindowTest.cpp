// Lobby, level and every popup, in windows of every shape and in every language: texts fit, and nothing that is there to
// be touched lies under a notch.
#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/device/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/UiRect.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "models/catalogue/LvlModel.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "presentation/popups/LosePopup.h"
#include "presentation/popups/PreExitPopup.h"
#include "presentation/popups/PreLosePopup.h"
#include "presentation/popups/WinPopup.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/ScrollSettingsPanel.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// With EVERY_WINDOW=FOLDER it also writes a picture of each.
const char* const pictures = std::getenv("EVERY_WINDOW");

// Starts one game for each test and leads it through the scenes and popups. The tests bring
// something on screen, lookAt then resizes the window around it and runs both checks in each
// shape. Most checks only report and go on, so one run lists many places at once.
class EveryWindowTest : public testing::Test {
protected:
    static Options options() {
        Options options = TestGame::withContent();
        if (pictures) options.display = Display::Picture;
        // The largest width and the largest height among the windows in lookAt, so each of those
        // fits into it.
        options.width = 1600; // the largest one
        options.height = 768;
        return options;
    }
    EveryWindowTest() : game(options()) {
        // One more line in the settings.
        CustomBuildSettings::instance()->supportAddress = "help@game.example";
        Scenes::load("Preloader");
        // Runs 96 frames and looks for the first talk before each of them, as it may come up at
        // any point of the start.
        for (int i = 0; i < 64 * 1.5; ++i) hearFirstTalk(), game.frames(1);
        // This flag is static and outlives the game, which is why the destructor sets it back for
        // other tests.
        DebugModel::disableHints = true;
        popups = PopupManager::instance();
        // The catalogue is ready only after the frames above, so the level can't be fetched
        // earlier.
        level = D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>("23");
    }
    ~EveryWindowTest() { DebugModel::disableHints = false; }
    void enterLevel() {
        D::i<IGameSceneLoader>()->loadLevel(level);
        game.seconds(4);
    }

    void lookAt(const std::string& what) {
        // Six looks at each thing: three windows, each without a notch and with 100 pixels taken
        // off at both sides. At 1600 wide the usable part then runs from 100 to 1500.
        for (Vec2 window : {Vec2(1024, 768), {1280, 720}, {1600, 720}})
            for (float notch : {0.f, 100.f}) {
                Screen::resize(window, Rect(notch, 0, window.x - 2 * notch, window.y), 96);
                // Lets the layout follow the new size before anything is measured.
                game.frames(2);
                // Names the place in failures and in picture files, for example
                // "lobby-1024-notch-" and the language.
                std::string place = what + "-" + std::to_string(int(window.x)) +
                                    (notch > 0 ? "-notch-" : "-") + Localization::language();
                checkTexts(place);
                checkTouches(place);
                if (pictures) game.screenshot(std::string(pictures) + "/" + place + ".png");
            }
    }
    // Opens the popup anew for each language, so its texts are made in that language, and closes
    // it again before the next. setUp is handed over as the opened action.
    void lookAtPopup(std::string name, const Action<Ref<Popup>>& setUp = {}) {
        for (auto& language : Localization::knownLanguages()) {
            Localization::setLanguage(language);
            popups->openPopup(name, {.opened = setUp});
            game.seconds(1);
            // ASSERT leaves only this function: the remaining languages of this popup are skipped,
            // while the calling test goes on with the next one.
            ASSERT_TRUE(popups->isPopupActive(name)) << name;
            std::string file = name;
            // A slash in the name would point into a subfolder when a picture is written:
            // "QuestLog/questLogPopup" becomes "QuestLog-questLogPopup".
            std::ranges::replace(file, '/', '-');
            lookAt(file);
            popups->closeActivePopup();
            game.seconds(0.6);
        }
    }

    // In letters that can still be read on a phone.
    static void checkTexts(const std::string& place) {
        constexpr float smallest = 18;
        for (auto& label : Scenes::findAll<Label>()) {
            // Empty or fully transparent labels show nothing that could be too wide or too small.
            if (label->text.empty() || label->colour.a == 0) continue;
            Vec2 size = label->textSize(), room = label->rect().size();
            EXPECT_LE(size.x, room.x + 1) << place << ": " << label->text;
            // A label may shrink down to 18 but not below. One designed smaller is measured by its
            // own size: at 14 it must stay at 14 or more.
            EXPECT_GE(label->letterSize(), std::min(smallest, label->size)) << place << ": " << label->text;
        }
    }

    // Maps two opposite corners of each usable widget to the screen and expects them within the
    // part that no notch covers, give or take a pixel.
    static void checkTouches(const std::string& place) {
        Rect safe = Screen::safeArea();
        for (auto& widget : Scenes::findAll<Selectable>()) {
            auto rect = widget->node()->get<UiRect>();
            auto canvas = widget->node()->inParents<Canvas>();
            // Without a rectangle, or a canvas that something shows, there is no position on
            // screen to compare.
            if (!rect || !canvas || !canvas->shownBy()) continue;
            if (!CanvasGroup::allowsUse(*widget->node())) continue; // it makes room for a popup
            auto onScreen = [&](Vec2 corner) {
                return canvas->shownBy()->worldToScreen(widget->node()->toWorld(Vec3(corner))).xy();
            };
            Vec2 low = onScreen(rect->rect().min()), high = onScreen(rect->rect().max());
            // Wider than half the usable part counts as a background to tap on, which may reach
            // under the notch. In a window of 1600 with notches the part is 1400 wide, so widgets
            // over 700 are passed over.
            if (high.x - low.x > safe.width / 2) continue; // a sheet behind something
            // With a notch of 100, a left edge at 99.5 still passes and one at 99 fails.
            EXPECT_TRUE(low.x > safe.x - 1 && high.x < safe.max().x + 1 && low.y > safe.y - 1 &&
                        high.y < safe.max().y + 1)
                << place << ": " << widget->node()->parent()->name << "/" << widget->node()->name << " from "
                << low.x << ", " << low.y << " to " << high.x << ", " << high.y;
        }
    }

    // Declared before the references below, so it is destroyed after them.
    TestGame game;
    Ref<PopupManager> popups;
    std::shared_ptr<LvlModel> level;
};

}

TEST_F(EveryWindowTest, showsTheScenes) {
    // The lobby comes first because the game starts there; entering the level leaves it, and
    // nothing here goes back.
    for (bool isLevel : {false, true}) {
        std::string scene = isLevel ? "level" : "lobby";
        if (isLevel) enterLevel();
        for (auto& language : Localization::knownLanguages()) {
            Localization::setLanguage(language);
            lookAt(scene);
            auto settings = Scenes::find<ScrollSettingsPanel>();
            settings->onButtonClick();
            game.seconds(0.5);
            // Being active isn't enough: a canvas group that forbids use would make checkTouches
            // skip the widgets, and the look would pass without having checked them.
            ASSERT_TRUE(settings->panel->isActiveInTree() && CanvasGroup::allowsUse(*settings->panel))
                << "something covers the " << scene;
            lookAt(scene + "-settings");
            settings->hidePanel();
            game.seconds(0.5);
        }
        // This popup belongs to the lobby, so it is looked at here, before the level; the test
        // below leaves it out.
        if (!isLevel) lookAtPopup("QuestLog/questLogPopup");
    }
}

TEST_F(EveryWindowTest, showsEveryPopup) {
    enterLevel();
    auto session = S::di<FMInGameCycleController>();
    session->currentInGameResources()[0]->modifyAmount(-100);
    // Popups that need data before they show something sensible, by their name in the bundle.
    // Those not listed are opened without setup. Some actions hold session by reference, so it has
    // to live until the last popup is closed.
    const std::map<std::string, Action<Ref<Popup>>> setUp{
        {"ExitPopup",
         [this](const Ref<Popup>& popup) { popup.as<PreExitPopup>()->setup(level, true, true); }},
        {"ZeroingOutProgress/ZeroingOutProgress",
         [](const Ref<Popup>& popup) {
             popup->objectiveInit({std::string("kit_pack_6"), std::string("life_unlim_24h")});
         }},
        {"levelCompleteStarPopup",
         [this](const Ref<Popup>& popup) { popup.as<WinPopup>()->setUpWinPopup(level, 40); }},
        {"LevelTargets/levelTargetsPopup", LevelTargetsPopup::level(level)},
        {"LosePopup", [&](const Ref<Popup>& popup) { popup.as<LosePopup>()->setup(*session); }},
        {"PreLosePopup", [&](const Ref<Popup>& popup) { popup.as<PreLosePopup>()->setup(*session, 0); }},
        {"QuestionPopup",
         [](const Ref<Popup>& popup) {
             popup->objectiveInit({"no_room_on_device", "retry"});
         }},
    };
    int seen = 0;
    const std::string folder = "Popups/";
    // The names come from the bundle itself, so a popup added there is looked at without a change
    // here, unless it needs an entry above.
    for (auto& path : Bundle::all()[0]->paths()) {
        if (!path.starts_with(folder)) continue;
        // Cuts off the folder and the ending: in "Popups/LosePopup.x" the dot is at 16 and the
        // folder takes 7 letters, which leaves the 9 of "LosePopup".
        std::string name = path.substr(folder.size(), path.find('.') - folder.size());
        if (name == "QuestLog/questLogPopup" || name == "BuildRushPopup") continue; // belong to the island
        if (name == "LoginPopup/fm_LoginPopup") continue;                           // needs a server
        auto opener = setUp.find(name);
        lookAtPopup(name, opener == setUp.end() ? Action<Ref<Popup>>() : opener->second);
        ++seen;
    }
    // If the folder were renamed, the loop would find nothing and the test would pass empty; this
    // makes it fail.
    EXPECT_GT(seen, 10);
    // The settings take a page number at setup, so these two pages are opened separately, beyond
    // what the loop over the bundle does.
    for (int page : {1, 2})
        lookAtPopup("SettingsPopup/settingsPopup",
                    [=](const Ref<Popup>& popup) { popup->objectiveInit({page}); });
}

}
