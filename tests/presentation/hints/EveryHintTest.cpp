// Every bubble of the levels, in windows of every shape and in every language: it points at what it speaks of, covers neither
// that nor its hand, and its text can be read.
#include "core/log/DebugModel.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/resources/BaseResourcesController.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Picture.h"
#include "engine/base/Random.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"
#include "engine/device/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "level/blocks/bonus/BonusPlacer.h"
#include "level/boosts/BoostSwitcher.h"
#include "level/bubbles/BlobManager.h"
#include "level/session/IGameSceneLoader.h"
#include "models/ingame/ShippedBoards.h"
#include "presentation/boosts/ToolLesson.h"
#include "presentation/hints/HintBlobController.h"
#include "presentation/hints/RuxaInGameHintBlob.h"
#include "presentation/hints/RuxaMessageHintBlob.h"
#include "presentation/hints/SimplifiedHints.h"
#include "presentation/hud/InGameCircleProgress.h"
#include "presentation/scene/LevelScene.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// With EVERY_LEVEL=1 all levels are played, with SEEDS=50 each so often, with EVERY_HINT=FOLDER sheets of pictures are
// written there, too.
const char* const pictures = std::getenv("EVERY_HINT");
// Asking for pictures implies all levels. Only the presence of the variable counts, not its value.
const bool playsAll = pictures || std::getenv("EVERY_LEVEL");
const int seeds = std::atoi(std::getenv("SEEDS") ? std::getenv("SEEDS") : "1");

// Small pictures side by side.
class Sheet {
public:
    // Shrinks the picture in the file into the next free cell. A file that can't be decoded is
    // passed over and takes up no cell.
    void add(const std::string& file) {
        std::ifstream stream(file, std::ios::binary);
        std::string bytes{std::istreambuf_iterator<char>(stream), {}};
        auto large = Picture::fromFile({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
        if (!large) return;
        // A full sheet is written only when a further picture arrives, so whoever adds pictures
        // must call write once more at the end for the last sheet.
        if (count_ == columns * rows) write();
        // Cells fill from left to right, beginning with the row of the greatest y. The fifth
        // picture has count_ 4: left is 4 % 3 * 640 = 640, bottom is (4 - 1 - 4 / 3) * 400 = 800.
        int left = count_ % columns * width, bottom = (rows - 1 - count_ / columns) * height;
        // The greater ratio makes the whole picture fit and keeps its shape. For 1600 by 720 that
        // is max(2.5, 1.8) = 2.5, so it fills 640 by 288 of the 640 by 400 cell; the check inside
        // the loop leaves the rest as it was.
        float scale = std::max(float(large->width) / width, float(large->height) / height);
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                int fromX = int(float(x) * scale), fromY = int(float(y) * scale);
                if (fromX < large->width && fromY < large->height)
                    sheet_.pixels()[size_t((bottom + y) * sheet_.width + left + x)] =
                        large->pixels()[size_t(fromY * large->width + fromX)];
            }
        ++count_;
    }
    void write() {
        // This also keeps the path below from being built without a folder, since pictures are
        // only added when one is given.
        if (!count_) return;
        auto png = sheet_.toPng();
        // The name comes from the running test, so write must be called from within one. The
        // number behind it keeps several sheets of a test apart.
        std::string name = testing::UnitTest::GetInstance()->current_test_info()->name();
        std::ofstream(std::string(pictures) + "/" + name + std::to_string(++written_) + ".png",
                      std::ios::binary)
            .write(reinterpret_cast<const char*>(png.data()), std::streamsize(png.size()));
        sheet_ = Picture(columns * width, rows * height);
        count_ = 0;
    }

private:
    static constexpr int columns = 3, rows = 4, width = 640, height = 400;
    Picture sheet_{columns * width, rows* height};
    int count_ = 0, written_ = 0;
};

// Plays shipped levels and stops at each bubble that comes up. The tests share one loop: play a
// level, step frames with nextHint until a bubble appears, examine it, then hide it or do what it
// asks, and wait before looking for the next.
class EveryHintTest : public testing::Test {
protected:
    static Options options() {
        Options options = TestGame::withContent();
        // Pictures are drawn only when they are wanted; the other checks rest on the layout alone.
        if (pictures) options.display = Display::Picture;
        options.width = 1600;
        options.height = 768;
        return options;
    }
    EveryHintTest() : game(options()) {
        Scenes::load("Preloader");
        // These are 96 frames, one and a half seconds, stepped singly so that hearFirstTalk gets
        // its turn before each of them.
        for (int i = 0; i < 64 * 1.5; ++i) hearFirstTalk(), game.frames(1);
        loadScene();
    }
    void loadScene() {
        D::i<IGameSceneLoader>()->loadLevel(
            D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>("1"));
        game.seconds(1);
        // Has to be looked up after each load, as play and the helpers work on this scene and its
        // session.
        scene = Scenes::find<LevelScene>();
    }

    void play(int number) {
        auto level = D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>(std::to_string(number));
        // The model from the manager gets the board as it is shipped, so each call starts from the
        // file and not from what an earlier game left.
        level->setInGame(ShippedBoards::read(Device::shippedFolder(), number));
        scene->play(level);
    }
    // Gives the bubble on screen, or an empty one when the time is up: 4 seconds are 256 frames.
    // One that is already there is returned without a step, so a caller must hide it and let it go
    // before asking for the next.
    Ref<InGameHintBlob> nextHint(double seconds) {
        for (int i = 0; i < int(seconds * 64) && !shown(); ++i) game.frames(1);
        return shown();
    }
    static Ref<InGameHintBlob> shown() { return Scenes::find<InGameHintBlob>(); }

    // What the player was told is new again.
    static void forget(const SimplifiedHints& table) {
        for (auto& row : table.settings)
            D::i<IPersistentPrefs>()->setString(SimplifiedHints::prefix + row.tag, "");
    }
    // Looks through the current sector for places whose cell or block is one of the views. The set
    // is sorted, which std::includes needs later on.
    std::set<IntVector2> placesOf(const std::vector<std::string>& views) {
        std::set<IntVector2> places;
        for (auto& position : scene->session()->grid()->currentSector().allCellPositionList())
            if (std::ranges::any_of(views, [&](auto& view) {
                    return position->containsCell(view) || position->containsBlock(view);
                }))
                places.insert(*position);
        return places;
    }
    // Swaps the two, or taps the first one twice.
    void doIt(const InGameHintNewModel& hint) {
        auto session = scene->session();
        auto place = [&](size_t i) {
            return session->grid()->globalGetCellPositionForced(hint.unlockedCellPos.at(i));
        };
        int moves = session->currentStep();
        if (hint.unlockedCellPos.size() == 2)
            EXPECT_TRUE(session->swap(place(0), place(1)));
        else
            session->fire(place(0));
        // The step is counted within this second. A deed that a hint asks for must cost exactly
        // one step, whether it is a swap or a tap.
        game.seconds(1);
        EXPECT_EQ(session->currentStep(), moves + 1);
    }

    // It follows each change of the window and of the language.
    void lookAt(const std::string& what, const Action<>& check) {
        // Every language is tried in 4:3, 16:9 and 20:9. The last language and the widest window
        // stay set afterwards, so what follows must not count on the first ones.
        for (auto& language : Localization::knownLanguages())
            for (Vec2 window : {Vec2(1024, 768), {1280, 720}, {1600, 720}}) {
                Localization::setLanguage(language);
                Screen::resize(window, Rect({}, window), 96);
                // The layout needs a moment to follow; a picture gets longer, so that movements
                // have ended before it is taken.
                game.seconds(pictures ? 0.6 : 0.05);
                SCOPED_TRACE(what + ", " + std::to_string(int(window.x)) + ", " + language);
                check();
                // The picture is taken after the check, so a check may open the bubble that is to
                // be seen on it. The file is overwritten each time, and the sheet reads it at
                // once.
                if (!pictures) continue;
                std::string file = std::string(pictures) + "/last.png";
                game.screenshot(file);
                sheet.add(file);
            }
    }

    // An underscore is taken as the mark of a bare key, such as tr_amulet, that found no
    // translation. Text may exceed its label by one unit, and its letters must measure at least 18
    // as they are shown.
    static void checkText(const Label& label) {
        constexpr float smallest = 18;
        EXPECT_FALSE(label.text.empty() || label.text.find('_') != label.text.npos) << label.text;
        EXPECT_GE(label.letterSize(), smallest) << label.text;
        EXPECT_LE(label.textSize().x, label.rect().width + 1) << label.text;
        EXPECT_LE(label.textSize().y, label.rect().height + 1) << label.text;
    }

    static void checkHint(const InGameHintBlob& hint) {
        for (auto& label : hint.node()->allInChildren<Label>()) checkText(*label);
        Rect room = hint.node()->get<UiRect>()->rect();
        // The rectangle is built around the middle: a bubble at 0,100 of size 400,200 reaches from
        // -200,0 to 200,200. With both corners in the room, all of it is.
        Vec2 middle = hint.bubble->anchoredPosition(), size = hint.bubble->size();
        Rect words(middle - size / 2, size);
        EXPECT_TRUE(room.contains(words.min()) && room.contains(words.max()));
        auto targets = hint.targets();
        for (auto& target : targets) EXPECT_FALSE(words.overlaps(target)) << "covers what it speaks of";
        for (auto& pointer : hint.pointers()) EXPECT_FALSE(words.overlaps(pointer)) << "covers its hand";
        // A bubble that only tells something has no target, so neither a tail nor a pointer is
        // asked for.
        if (targets.empty()) return;
        EXPECT_TRUE(hint.tail->isActive());
        for (auto& pointer : hint.node()->allInChildren<HintPointer>()) {
            if (!pointer->isShown()) continue;
            // Targets are given in the space of the hint's node, so the tip is brought there
            // before they are compared. It is enough that it lies in one of them.
            Vec2 tip = hint.node()->toLocal(pointer->node()->position()).xy();
            EXPECT_TRUE(std::ranges::any_of(targets, [&](auto& one) { return one.contains(tip); }))
                << "points beside it";
        }
    }

    TestGame game;
    Ref<LevelScene> scene;
    Sheet sheet;
};

}

// As a player meets them, one level after the other.
TEST_F(EveryHintTest, pointsAtWhatItSpeaksOf) {
    int count = 0;
    for (int number = 1; number <= 90; ++number) {
        bool hasOwn = number <= 4;
        // Without the switches these are levels 1 to 4 and each sixth one up to 90, 19 in all.
        if (!playsAll && !hasOwn && number % 6) continue; // a few of them
        play(number);
        // The first bubble gets longer, as the board has to come to rest first. They are only
        // hidden here, not obeyed, so no move is made between them.
        for (auto hint = nextHint(4); hint; hint = nextHint(1)) {
            ++count;
            game.seconds(0.4);
            lookAt("level " + std::to_string(number), [&] { checkHint(*hint); });
            hint->hide();
            game.seconds(0.5);
        }
    }
    sheet.write();
    // Guards against a run that passes because hardly any bubble came up.
    EXPECT_GE(count, playsAll ? 40 : 10);
}

TEST_F(EveryHintTest, pointsAtBonusesAndTools) {
    const std::vector<std::string> tools{"boostHammer", "boostSwapElements", "boostCross"};
    for (auto& tool : tools) {
        D::i<BaseResourcesController>()->setSkillAvailabilityOverride(tool, true);
        // All tools begin as used, so that only the one whose mark is removed below gets its
        // lesson.
        Prefs::setInt(tool + "_used", 1);
    }
    for (auto& tool : tools) {
        Prefs::remove(tool + "_used");
        play(10);
        game.frames(2);
        // Set after play, so that the lesson may come from the very first step of this game.
        S::di<ToolLesson>()->firstStep = 0;
        auto hint = nextHint(4);
        // Bubbles with a negative boostIndex speak of something else; they are put away until the
        // one for a tool comes.
        for (; hint && hint->hint().boostIndex < 0; hint = nextHint(1)) hint->hide(), game.seconds(0.5);
        ASSERT_TRUE(hint);
        lookAt(tool, [&] { checkHint(*hint); });
        ASSERT_TRUE(S::di<BoostSwitcher>()->activateBoost(S::di<BoostSwitcher>()->boostFor(tool)));
        game.seconds(0.5);
        // With the tool activated, a second bubble has to follow that tells how to use it.
        hint = nextHint(1);
        ASSERT_TRUE(hint);
        lookAt(tool + " in hand", [&] { checkHint(*hint); });
        hint->hide();
        game.seconds(0.5);
        Prefs::setInt(tool + "_used", 1);
    }
    auto place = [&](int column, const char* bonus) {
        BonusPlacer::place(*scene->session()->grid()->globalGetCellPositionForced({column, 1}), bonus);
    };
    play(12);
    game.seconds(4);
    // The two fireworks lie side by side: the first is explained as a kind, the next can then
    // bring up the combination. The rainbow ball in column 6 is out of their reach.
    for (auto [column, bonus] :
         {std::pair(6, "multicolorBlock"), {1, "fireworkBlockView"}, {2, "fireworkBlockView"}}) {
        place(column, bonus);
        scene->session()->confirmActivityFor(0.1);
        auto hint = nextHint(2);
        ASSERT_TRUE(hint) << bonus;
        game.seconds(0.4);
        lookAt(hint->hint().message, [&] { checkHint(*hint); });
        hint->hide();
        game.seconds(0.5);
    }
    for (auto* words : {"tr_amulet", "tr_whirl"}) {
        auto meter = scene->hud->node()->get<InGameCircleProgress>()->meter->get<UiRect>();
        // The first argument is the key under which it is remembered as told, the second the
        // message. Only the amulet has something to point at; the other must do without a target.
        S::di<HintBlobController>()->explainOnce(words, words,
                                                 words == std::string("tr_amulet") ? meter : nullptr);
        scene->session()->confirmActivityFor(0.1);
        auto hint = nextHint(2);
        ASSERT_TRUE(hint) << words;
        lookAt(words, [&] { checkHint(*hint); });
        hint->hide();
        game.seconds(0.5);
    }
    sheet.write();
}

TEST_F(EveryHintTest, asksForWhatCanBeDoneAndLightsAllThatItNames) {
    auto table = Assets::load<SimplifiedHints>("SimplifiedHints");
    for (int seed = 1; seed <= seeds; ++seed) {
        loadScene(); // the memory of all that was played goes with the old one
        for (int number = 1; number <= 90; ++number) {
            // Otherwise levels 1 to 4 and each twelfth one, 11 in all.
            if (!playsAll && number > 4 && number % 12) continue;
            // Seeded anew before each level, so its random numbers don't depend on how many the
            // levels before it used up.
            Random::shared() = Random(uint64_t(seed));
            forget(*table);
            play(number);
            for (auto hint = nextHint(4); hint; hint = nextHint(4)) {
                auto model = hint->hint();
                SCOPED_TRACE(model.message + " in level " + std::to_string(number) + ", seed " +
                             std::to_string(seed));
                // Hints that are not in the table, such as a level's own, have no views to compare
                // with and are only obeyed.
                if (auto* row = table->getHintByTag(model.tag)) {
                    std::set lit(model.visibleCellPos.begin(), model.visibleCellPos.end());
                    auto named = placesOf(row->views);
                    auto& swap = model.unlockedCellPos;
                    // For a swap, more may be lit than is named, since its two places must be seen
                    // as well. For all others, lit and named must be the same.
                    if (swap.size() == 2) {
                        EXPECT_TRUE(std::includes(lit.begin(), lit.end(), named.begin(), named.end()));
                        EXPECT_TRUE(lit.contains(swap[0]) && lit.contains(swap[1]))
                            << "nobody sees what to do";
                    } else {
                        EXPECT_EQ(lit, named);
                    }
                }
                model.isMessageHint() ? hint->hide() : doIt(model);
                game.seconds(0.5);
                // The variable isn't assigned again: the reference itself turns empty once the
                // bubble is destroyed.
                ASSERT_FALSE(hint) << "it goes";
            }
        }
    }
}

TEST_F(EveryHintTest, canBeReadWhenItSaysSomethingByTheWay) {
    // A static switch, so it is put back at the end. The assertion in the lambda leaves only the
    // lambda, and that line is still reached.
    DebugModel::disableHints = true;
    play(10);
    game.seconds(5);
    auto bubbles = S::di<BlobManager>()->node();
    for (const char* name : {"Goals", "FewMoves", "LastGoal", "Home", "Praise"})
        for (int i = 0; i < (name == std::string("Praise") ? 6 : 1); ++i) {
            auto controller = bubbles->child(name)->get<BlobController>();
            // Unlike the hints, these bubbles are opened anew in each window and language, within
            // the check itself.
            lookAt(name, [&] {
                game.seconds(2.5); // the one before goes by itself
                controller->externalDisplay();
                game.seconds(0.6);
                ASSERT_TRUE(controller->blob());
                for (auto& label : controller->blob()->node()->allInChildren<Label>()) checkText(*label);
            });
        }
    DebugModel::disableHints = false;
    sheet.write();
}

}
