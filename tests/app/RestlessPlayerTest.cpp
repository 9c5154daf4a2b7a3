// The whole game in restless hands: with --gtest_shuffle --gtest_repeat=100 in other ones each time, and with
// --gtest_shuffle --gtest_random_seed=N in those of the seed N.
#include "data/entities/Player.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Button.h"
#include "level/session/FMInGameCycleController.h"
#include "models/catalogue/LvlModel.h"
#include "models/catalogue/LvlUserData.h"
#include "presentation/hints/InGameHintBlob.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace game {

// Plays at random and fails on errors that the game logs. The choices, and the seed of each game,
// come from chance, so the same seed makes the same choices again. pass may replace the game when
// the player leaves it, so whatever was found before it must be looked up again afterwards.
class RestlessPlayerTest : public testing::Test {
protected:
    // Listens before the first start, so that errors while loading count too. Then wins 0 to 44
    // levels and starts again, so that the game reads this progress from the folder.
    void SetUp() override {
        Log::received.add(listener);
        start();
        winLevels(chance.range(0, 45));
        start();
    }
    void TearDown() override {
        // The game goes first, so that what it logs while closing is still heard, and its folder
        // goes last.
        game.reset();
        Log::received.remove(listener);
        std::filesystem::remove_all(folder);
    }

    // The same player as before.
    void start() {
        // Ends the old game before a new one opens the same folder.
        game.reset();
        Options options = TestGame::withContent();
        options.seed = uint64_t(chance.range(1, 1 << 30));
        options.data = folder;
        game.emplace(options);
        Scenes::load("Preloader");
        game->frames(1);
        Log::setStack(Log::Level::Exception, true); // the game that ships shows none
        pass(3);
    }

    void winLevels(int last) {
        std::vector<UDModification::Pointer> won;
        for (int level = 1; level <= last; ++level)
            won.push_back(UDModification::createUDModification<LvlModel>(
                std::to_string(level), "state", {.value = LvlUserData::LVL_STATE_COMPLETED}));
        Player::data()->applyUDModifications(won);
    }

    void pass(double seconds) {
        // Whole frames only, rounded down: 0.4 seconds are 25 frames, and less than 1/64 is none.
        // If the game ends, it is started again and the rest of the time is dropped.
        for (int frames = int(seconds * 64); frames > 0; --frames)
            if (!game->step(1 / 64.0)) return start(); // the player has left the game
    }

    void onLog(const std::string& text, const std::string& stack, Log::Level level) {
        if (level == Log::Level::Warning || level == Log::Level::Log) return;
        ADD_FAILURE() << "in " << Scenes::activeName() << ": " << text << "\n" << stack;
    }

    // The list mustn't be empty. The upper end of range is left out, so three entries give an
    // index from 0 to 2.
    template<class List> auto& any(List&& list) { return list[size_t(chance.range(0, int(list.size())))]; }
    Vec2 anywhere() {
        Vec2 size = Screen::size();
        return {chance.range(0.f, size.x), chance.range(0.f, size.y)};
    }

    void pressSomeButton() {
        // While a popup is open, only its own buttons are candidates. If none is usable, nothing
        // is pressed.
        auto popup = PopupManager::instance()->activePopup();
        auto buttons = popup ? popup->node()->allInChildren<Button>() : Scenes::findAll<Button>();
        std::erase_if(buttons, [](auto& button) { return !button->isUsable(); });
        if (!buttons.empty()) Input::simulate().tap(any(buttons)->node());
    }

    void resizeWindow() {
        static constexpr std::array sizes{Vec2(1280, 720), Vec2(1024, 768), Vec2(2400, 1080), Vec2(640, 360),
                                          Vec2(720, 1280)};
        Vec2 size = any(sizes);
        Screen::resize(size, Rect(40, 0, size.x - 80, size.y), 96);
    }

    void lookAway() {
        bool isHidden = chance.range(0, 2) == 0;
        // Focus goes before the pause and comes back after the resume. The parts are looked up
        // again at the end, since pass may have started another game.
        for (auto& part : Scenes::findAll<Scriptlet>()) part->onFocus(false);
        if (isHidden) game->pause();
        pass(0.2);
        if (isHidden) game->resume(chance.range(1, 4000));
        for (auto& part : Scenes::findAll<Scriptlet>()) part->onFocus(true);
    }

    void makeMove(const FMInGameCycleController& session) {
        if (session.availableShuffles().empty()) return;
        auto& swap = any(session.availableShuffles());
        auto place = [](auto& position) {
            return Camera::main()->worldToScreen(position->node()->position()).xy();
        };
        // Both places are worked out before drag lets time pass, in which the cells may move or
        // go.
        drag(place(swap.sourceCellPosition), place(swap.targetCellPosition), 0);
    }

    void drag(Vec2 from, Vec2 to, int finger) {
        Input::simulate().press(from, finger);
        pass(chance.range(0.0, 0.1));
        Input::simulate().drag(to, finger);
        // One time in eight the finger stays down while the next acts follow; isAnswering lifts
        // it.
        if (chance.range(0, 8) != 0) Input::simulate().release(finger);
    }

    void doSomething() {
        // Of the 60 values, 0 to 2 are the rare events, 3 to 6 tap anywhere, 7 to 10 press a
        // button, 11 to 39 make a move and 40 to 59 drag from a random place. Without a level, or
        // with a popup open, everything from 7 on presses a button.
        int finger = chance.range(0, 3), act = chance.range(0, 60);
        if (act == 0) return resizeWindow();
        if (act == 1) return lookAway();
        if (act == 2) return Input::simulate().key(Key::Back);
        if (act < 7) return Input::simulate().tap(anywhere(), finger);
        auto session = Scenes::find<FMInGameCycleController>();
        if (act < 11 || !session || PopupManager::instance()->isPopupOpenedOrOpening())
            return pressSomeButton();
        if (act < 40) return makeMove(*session);
        Vec2 from = anywhere();
        drag(from, from + Vec2{chance.range(-120.f, 120.f), chance.range(-120.f, 120.f)}, finger);
    }

    // A level comes to rest and waits for a move, unless it is over or something else wants an answer.
    bool isAnswering() {
        // These are the three fingers that doSomething uses; drag may have left some of them down.
        for (int finger : {0, 1, 2}) Input::simulate().release(finger);
        for (int i = 0; i < 30; ++i) {
            pass(1);
            auto session = Scenes::find<FMInGameCycleController>();
            if (!session || PopupManager::instance()->isPopupOpenedOrOpening()) return true;
            if (Scenes::find<InGameHintBlob>()) return true;
            if (Time::scale() == 0) Input::simulate().key(Key::Back); // closes the settings
            if (session->isUserInterventionAwaiting() && !session->isSomethingHappening()) return true;
        }
        return false;
    }

    // With patience there is a way from everywhere into the lobby.
    bool findsHome() {
        for (int i = 0; i < 60; ++i) {
            pass(1.5);
            bool isFree = !PopupManager::instance()->isPopupOpenedOrOpening();
            if (isFree && Scenes::activeName() == "Lobby") return true;
            // Random buttons deal with popups, the back key with scenes other than the lobby. If
            // that leaves the game, pass starts it again. The 60 tries come to 90 seconds.
            isFree ? Input::simulate().key(Key::Back) : pressSomeButton();
        }
        return false;
    }

    // Without shuffling the seed is 1, so each run makes the same choices. seed and chance are
    // each built from the member before, so their order must stay.
    const bool isRepeatable = !testing::GTEST_FLAG(shuffle);
    const int seed = isRepeatable ? 1 : testing::UnitTest::GetInstance()->random_seed();
    Random chance{uint64_t(seed)};
    // The process id keeps runs that go on side by side out of each other's folders.
    const std::filesystem::path folder =
        std::filesystem::path(testing::TempDir()) / ("restless-" + std::to_string(getpid()));
    std::optional<TestGame> game;
    // Kept as a member, so that TearDown can remove the same listener that SetUp added.
    Action<std::string, std::string, Log::Level> listener =
        [this](const std::string& text, const std::string& stack, Log::Level level) {
            onLog(text, stack, level);
        };
};

TEST_F(RestlessPlayerTest, nothingBreaksAndThereIsAlwaysAWayOn) {
    SCOPED_TRACE("seed " + std::to_string(seed));
    for (int round = 0; round < 5 && !HasFailure(); ++round) {
        // Ends at the first failure, so that the report isn't buried under what follows from it.
        for (int i = 0; i < 150 && !HasFailure(); ++i) {
            doSomething();
            pass(chance.range(0.0, 0.4));
        }
        ASSERT_TRUE(isAnswering()) << "round " << round;
        ASSERT_TRUE(findsHome()) << "round " << round << " ends in " << Scenes::activeName();
    }
}

}
