// What a tournament makes of a server and a clock that don't do as they should.
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "live/tournaments/kinds/AttemptTournamentController.h"
#include "tests/live/tournaments/TournamentPlay.h"
#include "tests/support/PlannedReminder.h"

namespace game {

// Plays tournaments in a whole game against a scripted server, and compares the state, points and
// gold that result. A test sets what the server knows, starts the game, then moves the clock or
// spoils answers. The server and the folder outlive each game within a test, so another start() is
// a restart that finds its saved data. Answers come only while frames pass, which is why frames()
// or seconds() stands between an action and what is expected of it.
class TournamentControllerTest : public testing::Test {
protected:
    using States = TournamentPlay::States;
    using Fate = ScriptedServer::Fate;

    ~TournamentControllerTest() override {
        play.reset(); // which writes to the end
        // Members are destroyed only after this body, so without the reset above the game would
        // still be running when its folder goes.
        std::filesystem::remove_all(folder);
    }

    // Neither the folder nor the server is cleared. With the server's usual dates, the default
    // time lies 30 hours before the end and 51 before the next tournament.
    void start(const char* time = "2027-02-02 12:00") {
        play.reset(); // the game before
        play.emplace(folder, server, time);
    }
    // The stage has to be set before the start, because the game asks for the tournament while it
    // is being built. A failed ASSERT leaves only this function, and the test goes on.
    void startInGroup() {
        server->stage = 1;
        start();
        ASSERT_EQ(play->state(), States::Main);
    }
    // Points stay on the device until leaveLevel() or a later request sends them.
    void win(int points) { play->tournament()->addPlayersScores(points); }
    void leaveLevel() {
        play->tournament()->sendScoresOnServer();
        play->frames(5);
    }
    void playLevel(const std::function<void()>& meanwhile) {
        D::i<IGameSceneLoader>()->loadLevel(D::i<IGameSceneLoader>()->nextLevel());
        // The limit keeps a level that never loads from hanging the test. What follows needs the
        // level's controller, both for the player's win and for whatever happens during play.
        for (int i = 0; i < 1000 && !S::di<FMInGameCycleController>(); ++i) play->frames(1);
        play->frames(64 * 5);
        meanwhile();
        S::di<FMInGameCycleController>()->winToWin();
        play->frames(64 * 5);
    }
    static int gold() { return PlayerWallet::of("gold")->value(); }

    // In memory: the clock is corrected some thousand times, and each time that is saved.
    const std::filesystem::path folder = "/dev/shm/tournament-" + std::to_string(getpid());
    // Shared with each game of the test, so its score and its late answers stay when a game ends.
    const std::shared_ptr<ScriptedServer> server = std::make_shared<ScriptedServer>();
    std::optional<TournamentPlay> play;
};

TEST_F(TournamentControllerTest, eachPointCountsOnceWhateverBecomesOfACall) {
    startInGroup();
    using Step = std::function<void()>;
    // Spoils the first match in each answer. The text must contain what is looked for, since
    // replace() throws at npos. Both strings are captured by value because the lambdas are called
    // long after these references have ended.
    auto answering = [&](const std::string& from, const std::string& to) {
        return [=, this] {
            server->instead = [=, this] {
                std::string text = server->tournament();
                return text.replace(text.find(from), from.size(), to);
            };
        };
    };
    auto fated = [&](Fate fate) { return [=, this] { server->fate = fate; }; };
    struct Case {
        const char* what;
        Step before, meanwhile; // the first points are sent; they are on their way
    };
    Step restart = [&] { start(); }, nothing = [] {}, logIn = [&] {
        play->session->login(true);
        play->ask();
    };
    // All thirteen cases share one tournament and one server, whose score isn't cleared between
    // them. Points that a case lost or counted twice therefore show at once, and the sum has to
    // reach 13 * 137 = 1781.
    const std::vector<Case> cases{
        {"all is well", nothing, nothing},
        {"the call gets lost", fated(Fate::Lost), nothing},
        {"the answer gets lost", fated(Fate::AnswerLost), nothing},
        {"the answer comes after further wins", fated(Fate::Late), nothing},
        {"the answer gets lost, and the game ends", fated(Fate::AnswerLost), restart},
        {"the game ends before an answer comes", fated(Fate::Late), restart},
        {"a new session begins before an answer comes", fated(Fate::Late), logIn},
        {"the answer is about another tournament", answering("\"event_id\": \"1\"", "\"event_id\": \"2\""),
         nothing},
        {"the answer has no group", answering("team_stat", "group"), nothing},
        {"the answer has no score", answering("\"score\": ", "\"points\": "), nothing},
        {"the score is no number", answering("\"score\": ", "\"score\": \"no \", \"points\": "), nothing},
        {"the answer has no stage", answering("stage", "level"), nothing},
        {"the answer is empty", [&] { server->instead = [] { return "{}"; }; }, nothing},
    };
    int won = 0;
    for (auto& one : cases) {
        SCOPED_TRACE(one.what);
        one.before();
        // The three wins meet the call at different moments: 100 is what it carries, 30 is won
        // while its outcome may still be open, and 7 comes after the first late answers. Sending
        // the 100 twice would give 237 for the round instead of 137.
        win(100);
        leaveLevel();
        win(30);
        leaveLevel();
        server->release(); // of what was asked
        play->frames(2);
        win(7);
        one.meanwhile();
        // From here the server behaves, so whatever was held back has to get through. The second
        // release is for calls that became late after the first one, such as those of a restart.
        server->fate = Fate::Answered;
        server->instead = {};
        server->release();
        play->ask(); // the next scene
        play->tournament()->getTournamentInfo();
        play->frames(5);
        leaveLevel();
        won += 137;
        EXPECT_EQ(server->score, won);
        // Nothing may be left to send, or it would be added to what the next case wins.
        EXPECT_EQ(play->tournament()->playersScores(), 0);
        EXPECT_EQ(play->state(), States::Main);
    }
    // While a call with points is open no other may leave, also when more has been won meanwhile.
    // With two at once, an answer couldn't tell which of them it includes.
    EXPECT_EQ(server->mostOnTheWay, 1);
}

// A failure is tried again by itself, also when nobody wins another level.
TEST_F(TournamentControllerTest, whatTheServerDidntTakeIsSentAgain) {
    startInGroup();
    server->fate = Fate::Lost;
    win(100);
    leaveLevel();
    server->fate = Fate::Answered;
    // No further send is asked for here. The 160 frames of a quarter second have to be enough for
    // the game's own next attempt.
    play->seconds(40);
    EXPECT_EQ(server->score, 100);
}

TEST_F(TournamentControllerTest, pointsOfSeveralDevicesAddUp) {
    startInGroup();
    auto prefs = D::i<IPersistentPrefs>();
    win(100);
    std::string own = "tournament_prefix_" + server->id + "_scores";
    prefs->setInt(own + ":another", 70); // has come from there, and may be sent by either
    // The server has the other device's 70 already. Together both devices hold 170, so only the
    // difference of 100 may go out; sending the whole sum would make 240.
    server->score = 70;
    leaveLevel();
    EXPECT_EQ(server->score, 170);
    EXPECT_EQ(server->sent, std::vector{100});
}

TEST_F(TournamentControllerTest, leadsToTheCountingWhateverTheClockDoes) {
    startInGroup();
    // The fixed seed repeats the same thousand rounds on each run, so a failure can be found
    // again.
    Random chance(5);
    auto format = [](DateTime time) { return toText(time, BaseTournamentController::dateTimeFormat); };
    for (int i = 0; i < 1000; ++i) {
        // 900,000 minutes are 625 days, so the ends are spread beyond a turn of the year and the
        // 29th of February 2028.
        DateTime end =
            *parseDateTime("2027-01-01", "yyyy-MM-dd") + std::chrono::minutes(chance.range(0, 900'000));
        server->end = format(end);
        // A new id makes each round another tournament, which owes nothing to the state of the
        // last one.
        server->id = "1." + std::to_string(i);
        // Leaves at least two seconds until the end. The short runs below take three frames of
        // 0.6, or 1.8 seconds, and so can't reach it by themselves.
        auto before = [&](int most) {
            TournamentPlay::setClock(end - std::chrono::seconds(chance.range(2, most)));
        };
        before(200'000);
        // Drops the tournament of the round before, so that the request below has to take up the
        // new one.
        play->tournament()->stopTournament();
        play->ask();
        play->frames(10); // first it looks for those of before
        ASSERT_EQ(play->state(), States::Main) << server->end;
        for (int corrected = chance.range(0, 4); corrected > 0; --corrected) {
            // A clock past the end must lead to Counting, but not for good: the correction further
            // down sets it before the end again, and the last steps must still work from there.
            if (chance.range(0, 3) == 0) { // ahead for a while
                TournamentPlay::setClock(end + std::chrono::seconds(chance.range(1, 200'000)));
                play->frames(3, 0.6);
                ASSERT_EQ(play->state(), States::Counting) << server->end;
            }
            before(200'000);
            // Sometimes no frame passes between two corrections, so the game may never see the
            // first of them.
            if (chance.range(0, 2)) play->frames(3, 0.6);
        }
        // At most some three seconds remain and 4.8 pass, so now the end is reached by waiting and
        // not by a jump of the clock.
        before(3);
        play->frames(8, 0.6);
        ASSERT_EQ(play->state(), States::Counting)
            << server->end << ", " << toText(DateTimeProvider::utcNow());
    }
}

// On this device it is a day later: the results don't stand yet.
TEST_F(TournamentControllerTest, thePrizeWaitsUntilTheServerHasCounted) {
    startInGroup();
    // This is 18 hours past the end for the device, while the server hasn't counted. The state has
    // to follow the server, even after 100 more seconds.
    play->setClock("2027-02-04 12:00");
    play->seconds(5);
    EXPECT_EQ(play->state(), States::Counting);
    server->score = 500; // the best of both
    play->seconds(100);
    EXPECT_EQ(play->state(), States::Counting);
    play->setClock("2027-02-03 12:00");
    play->seconds(100);
    EXPECT_EQ(play->state(), States::Main) << "levels count again";
    // At 18:14 the server hasn't counted yet, at 18:16 it has. Setting the clock between the two
    // stands for the wait, after which five seconds have to be enough to find out.
    play->setClock("2027-02-03 18:14");
    play->seconds(5);
    // Until now the player led with 500 to 300. The 700 make him second, which shows that the
    // final places are taken from the server and not from what was known before the end.
    server->othersScore = 700;
    server->isCounted = true;
    server->lastCounted = server->id;
    play->setClock("2027-02-03 18:16");
    play->seconds(5);
    EXPECT_EQ(play->state(), States::Rewarding);
    EXPECT_EQ(play->tournament()->myPlace(), 2);
}

TEST_F(TournamentControllerTest, aPrizeThatThisVersionDoesntKnowWaitsForOneThatDoes) {
    startInGroup();
    server->score = 500;
    server->isCounted = true;
    server->lastCounted = server->id;
    // Renames the award in each answer, so that the game meets one it can't pay.
    server->instead = [this] { return Text::replace(server->tournament(), "tour_1_low", "tour_1_new"); };
    // The unknown award has to come first. Both rounds share the folder, so a prize that the first
    // wrongly noted as paid would be missing in the second.
    for (bool isKnown : {false, true}) {
        if (isKnown) server->instead = nullptr;
        start("2027-02-05 12:00");
        int before = gold();
        // Taking is tried in both rounds. With the unknown award no gold comes and the state falls
        // to Standby, not to LeagueUpdate, which would mean that the prize is settled.
        play->tournament()->getCurrentReward();
        play->seconds(1);
        EXPECT_EQ(gold() > before, isKnown);
        EXPECT_EQ(play->state(), isKnown ? States::LeagueUpdate : States::Standby);
    }
}

TEST_F(TournamentControllerTest, whoTakesPartIsRemindedOfTheNextOne) {
    start();
    // With stage 0 the player is in no group, so no reminder is planned although the next
    // beginning is known.
    EXPECT_FALSE(minutesUntilReminder("tournament"));
    server->stage = 1;
    play->ask();
    play->tournament()->getTournamentInfo();
    play->frames(5);
    // From noon on 2 February to 15:00 on the 4th it is 51 hours, or 3060 minutes. The few frames
    // before take a fraction of a second.
    EXPECT_EQ(minutesUntilReminder("tournament"), 51 * 60);
    // This beginning has already passed. It must neither replace the good reminder nor remove it.
    server->next = "2027-01-28T15:00:00.000Z"; // of an earlier one, whose prize still waits
    play->tournament()->getTournamentInfo();
    play->frames(5);
    EXPECT_EQ(minutesUntilReminder("tournament"), 51 * 60);
}

// Many set the clock ahead for lives, and a server of the device's own follows it.
TEST_F(TournamentControllerTest, whoIsInNoGroupFindsItAgainOnceTheClockIsBack) {
    server->kind = "2";
    server->id = "2.2027-02-01";
    start();
    // Both states without a group are tried with both causes: an answer that is no tournament, and
    // a clock six hours before the end, when it is no longer active for who isn't in.
    for (States state : {States::Introduction, States::Qualifying})
        for (bool isUnknown : {false, true}) {
            SCOPED_TRACE(int(state) * 10 + isUnknown);
            // Set by hand instead of being reached by playing, so the last check can tell a kept
            // state from one begun anew.
            play->tournament()->setCurrentState(state);
            if (isUnknown)
                server->instead = [] { return "unknown"; };
            else
                play->setClock("2027-02-03 12:00");
            play->tournament()->getTournamentInfo();
            play->seconds(5);
            EXPECT_FALSE(play->tournament()->isTournamentActive());
            // Asking again while the trouble lasts mustn't bring the tournament back. Only after
            // the answers and the clock are right may the same request do so.
            play->ask();
            EXPECT_FALSE(play->tournament()->isTournamentActive());
            server->instead = {};
            play->setClock("2027-02-02 12:00");
            play->ask();
            EXPECT_TRUE(play->tournament()->isTournamentActive());
            EXPECT_EQ(play->state(), state);
        }
}

// Whatever happens between the joining and the end, who comes back later gets the prize, and what the others have filled.
TEST_F(TournamentControllerTest, noAccidentCostsThePrizeOfWhoIsInAGroup) {
    server->kind = "2";
    auto unknown = [&] { server->instead = [] { return "unknown"; }; };
    // Each visit is a restart on the same folder, followed by five seconds in which the game may
    // ask and save.
    auto visit = [&](const char* time) {
        start(time);
        play->seconds(5);
    };
    struct Case {
        const char* what;
        std::function<void()> accident;
        // Added to the 100 that each case pays at the end, for those who still have the reward for
        // getting in to collect.
        int more = 0; // gold
    };
    const std::vector<Case> cases{
        {"none", [] {}},
        {"the server doesn't know it for an hour",
         [&] {
             // The trouble begins in the running game and goes on through a restart, so both what
             // is in memory and what is saved have to survive it.
             unknown();
             play->tournament()->getTournamentInfo();
             play->seconds(5);
             EXPECT_FALSE(play->tournament()->isTournamentActive());
             visit("2027-02-02 12:30");
             play->ask();
             server->instead = {};
         }},
        {"the clock is set back for a visit",
         [&] {
             unknown();
             visit("2027-01-20 12:00");
             server->instead = {};
         }},
        {"the server names another one meanwhile",
         [&] {
             // exchange() hands back the old id while it sets the new one. It is restored at the
             // end, for the prize below belongs to the first tournament.
             std::string before = std::exchange(server->id, "2.2027-01-31");
             visit("2027-02-02 13:00");
             EXPECT_EQ(play->tournament()->id(), server->id) << "what can't be seen holds up nothing";
             server->id = before;
         }},
        {"the clock and the server's are past the end for a visit, and the board stays closed",
         [&] {
             // The game is shown a result that is later withdrawn. If it kept Rewarding, the 100
             // points after the clock is back would not reach the server.
             server->isCounted = true;
             visit("2027-02-04 12:00");
             EXPECT_EQ(play->state(), States::Rewarding);
             server->isCounted = false;
             visit("2027-02-02 14:00");
             EXPECT_EQ(play->state(), States::Main);
             win(100);
             leaveLevel();
             EXPECT_EQ(server->score, 100) << "levels count again";
         }},
        {"the clock was a day ahead before he got in",
         [&] {
             // The common beginning has already put him in a group, so this case clears the game,
             // the folder and the player's data on the server and starts outside.
             play.reset();
             std::filesystem::remove_all(folder);
             server->prefs = "{}";
             server->stage = 0;
             visit("2027-02-02 12:00");
             play->tournament()->nextState();
             ASSERT_EQ(play->state(), States::Qualifying);
             visit("2027-02-03 12:00");
             EXPECT_FALSE(play->tournament()->isTournamentActive());
             visit("2027-02-02 12:00");
             // These points get him in, which the stage confirms. He leaves without taking the
             // reward for it, hence the extra 30 at the end.
             win(100);
             play->ask();
             play->tournament()->getTournamentInfo();
             play->seconds(1);
             EXPECT_EQ(server->stage, 1);
         },
         30},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.what);
        // The game has to end before its folder is removed, for it writes until then. With the
        // server's fields set back as well, no case inherits points or a paid prize from the one
        // before.
        play.reset();
        std::filesystem::remove_all(folder);
        server->prefs = "{}";
        server->id = "2.2027-02-01";
        server->stage = 1;
        server->score = 0;
        server->othersScore = 300;
        server->isCounted = false;
        server->lastCounted = "";
        visit("2027-02-02 12:00");
        one.accident();
        // The others score and the server counts only after the accident, while the player is
        // away. He must learn of it on his next visit.
        server->othersScore = 1050;
        server->isCounted = true;
        server->lastCounted = server->id;
        visit("2027-02-05 12:00");
        // Read after the visit has loaded the wallet, so only what is taken below counts.
        int before = gold();
        // Several rewards may wait, and each call settles at most the current one. The calls left
        // over must pay nothing, which the exact sum checks: 70 for the second place and 30 for
        // the chest, plus what the case adds.
        for (int i = 0; i < 5; ++i) {
            play->tournament()->getCurrentReward();
            play->seconds(1);
        }
        EXPECT_EQ(gold() - before, 100 + one.more);
        EXPECT_EQ(play->state(), States::LeagueUpdate);
    }
}

// The night is over, and so is the session.
TEST_F(TournamentControllerTest, itIsThereAgainAfterALogInWithoutAnotherScene) {
    for (const char* kind : {"1", "3"}) {
        server->kind = kind;
        server->id = std::string(kind) + ".2027-02-01";
        startInGroup();
        bool isSeen = true;
        // Notes what a listener would see at the moment of each change, as opposed to what the
        // test could read afterwards.
        play->tournament()->somethingChanged.add(
            {play->tournament().get(), [&] { isSeen = play->tournament()->isTournamentActive(); }});
        play->session->login(true);
        EXPECT_FALSE(play->tournament()->isTournamentActive());
        // Cleared only after the login, so that a change reported during it doesn't count. To
        // become true again it needs a report from the frames below, in which the test asks for
        // nothing.
        isSeen = false;
        play->frames(10);
        EXPECT_EQ(play->state(), States::Main);
        EXPECT_TRUE(isSeen) << "and its icon knows it";
    }
}

// For getting in, and a chest that the others fill in the last hours, which comes before the prize.
TEST_F(TournamentControllerTest, eachRewardIsPaidOnceHoweverOftenItIsTaken) {
    server->kind = "2";
    server->id = "2.2027-02-01";
    start();
    auto tournament = play->tournament().as<TournamentControllerWithSubTargets>();
    EXPECT_EQ(play->state(), States::Introduction);
    tournament->nextState();
    int before = gold();
    // Gives the gold since the last call and moves the mark on, so each payment is seen once. The
    // 64 frames are a second, for rewards that aren't booked at once.
    auto paid = [&] {
        play->frames(64);
        int now = gold();
        return now - std::exchange(before, now);
    };
    // Takes three times in a row before any frame passes, as a quick player might. A reward that
    // is marked as paid only later would come out threefold.
    auto take = [&] {
        for (int i = 0; i < 3; ++i) tournament->getCurrentReward();
        return paid();
    };
    auto openChest = [&] {
        for (int i = 0; i < 3; ++i) tournament->getCurrentTargetReward();
        return paid();
    };
    EXPECT_EQ(take(), 0) << "nothing is reached yet";
    EXPECT_EQ(play->state(), States::Qualifying);
    // Won before he is in a group. The next request has to both get him in and bring these points
    // along.
    win(100);
    tournament->getTournamentInfo();
    play->frames(10);
    EXPECT_EQ(server->stage, 1);
    EXPECT_EQ(server->score, 100) << "what was won alone counts for this group";

    // Neither a closed tournament nor the last hour may take back a place in a group. He still has
    // to collect the 30 before the state goes on to Main.
    server->isClosed = true;
    play->setClock("2027-02-03 17:00");
    play->frames(100);
    EXPECT_EQ(play->state(), States::Qualifying) << "who is in a group can take that at any time";
    EXPECT_EQ(take(), 30);
    EXPECT_EQ(play->state(), States::Main);
    // The group has 300 + 100 = 400 points, too few for the chest. The 950 below raise it to 1050,
    // which fills it.
    EXPECT_EQ(openChest(), 0);

    server->othersScore = 950;
    server->isCounted = true;
    server->lastCounted = server->id;
    play->setClock("2027-02-05 12:00");
    play->seconds(5);
    EXPECT_EQ(play->state(), States::Rewarding);
    // The state stays Rewarding while the chest is opened, and the 70 for the place are still to
    // come.
    EXPECT_EQ(openChest(), 30);
    start("2027-02-05 13:00");
    // The pointer from before belongs to the game that has ended, and so does the amount of gold.
    // Both have to be read again.
    tournament = play->tournament().as<TournamentControllerWithSubTargets>();
    before = gold();
    EXPECT_EQ(openChest(), 0) << "it was opened before";
    EXPECT_EQ(take(), 70);
    EXPECT_EQ(play->state(), States::LeagueUpdate);
}

TEST_F(TournamentControllerTest, theScoopCupAsksAgainUntilThePlayerIsIn) {
    server->kind = "3";
    server->id = "3.2027-02-01";
    server->losesJoins = true;
    start();
    // The lost call leaves him outside, and that must not be remembered as an answer.
    EXPECT_EQ(play->state(), States::Standby);
    server->losesJoins = false;
    // A plain request repeats the joining. Unlike in the other kinds here, no nextState() and no
    // reward lead to Main.
    play->ask();
    play->frames(5);
    EXPECT_EQ(play->state(), States::Main);
    EXPECT_TRUE(play->tournament()->isTournamentActive());
}

// The "You are in!" waits on the island.
TEST_F(TournamentControllerTest, whoGoesOnWithTheNextLevelGetsMedalsAsSoonAsHeIsInAGroup) {
    start();
    play->tournament()->nextState();
    auto cup = play->tournament().as<AttemptTournamentController>();
    // The first level only gets him in and brings no medal. From the second on each adds one with
    // 100 points, so the server has 0, 100 and 200. The state stays Qualifying because nobody
    // takes the reward.
    for (int medals : {0, 1, 2}) {
        playLevel([] {});
        EXPECT_EQ(server->stage, 1);
        EXPECT_EQ(play->state(), States::Qualifying);
        EXPECT_EQ(cup->goldMedals(), medals);
        EXPECT_EQ(server->score, medals * 100);
    }
}

TEST_F(TournamentControllerTest, aRunningLevelCountsThoughTheServerTellsOfTheTournamentMeanwhile) {
    startInGroup();
    win(50);
    leaveLevel();
    // Held back over the restart, the answers are still missing when the level begins, so the game
    // starts it in Standby.
    server->fate = Fate::Late;
    start();
    EXPECT_EQ(play->state(), States::Standby);
    playLevel([&] {
        server->fate = Fate::Answered;
        // Answers arrive while the level runs. Several rounds give the game time to go through its
        // states, none of which may forget that this level began before.
        for (int i = 0; i < 5; ++i) {
            server->release();
            play->frames(2);
        }
    });
    EXPECT_EQ(server->score, 150) << "as soon as it is won";
    // Here the session changes during the level. The points may wait for the next request, but the
    // 150 must still become 250.
    playLevel([&] { play->session->login(true); });
    play->ask();
    EXPECT_EQ(server->score, 250);
}

// What is missing or wrong in an answer has the effect that docs/server.md gives it.
TEST_F(TournamentControllerTest, aWrongAnswerStopsNothing) {
    startInGroup();
    for (const char* field : {"end_date", "team_stat", "settings", "event_id", "\"id\"", "total-award",
                              "qualify-award", "team-award", "conditions"}) {
        SCOPED_TRACE(field);
        // Puts a # in place of the second character of each match, so "end_date" becomes
        // "e#d_date" and the field is missing under its name. The search ends because a changed
        // match is no longer found.
        server->instead = [&] {
            std::string text = server->tournament();
            for (size_t at; (at = text.find(field)) != text.npos;) text.replace(at + 1, 1, "#");
            return text;
        };
        play->tournament()->getTournamentInfo();
        play->frames(5);
        server->instead = {};
        // One broken field at a time must leave what was known before: the state, the second place
        // with 0 points against 300, and the end.
        EXPECT_EQ(play->state(), States::Main);
        EXPECT_EQ(play->tournament()->myPlace(), 2);
        EXPECT_EQ(play->tournament()->endOfTournament(),
                  *parseDateTime("2027-02-03 18:00", "yyyy-MM-dd HH:mm"));
    }
}

// All that is a player's is made anew when somebody else logs in.
TEST_F(TournamentControllerTest, anAnswerForThePlayerBeforeChangesNothing) {
    startInGroup();
    play->tournament()->getTournamentInfo();
    play->frames(1); // the league is there
    server->fate = Fate::Late;
    play->ask();
    win(50);
    leaveLevel();
    // Destroys the tournaments while their requests and a call with points are still held by the
    // server. The answers released next find their receivers gone. No value is compared: the test
    // passes if this does no harm.
    destroyNow(play->tournament()->node()->parent());
    server->release();
}

}
