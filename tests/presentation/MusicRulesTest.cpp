#include "core/registry/ComponentProvider.h"
#include "engine/assets/WaveFile.h"
#include "presentation/sound/IngamePlaylistController.h"
#include "presentation/spare/InGameMusicController.h"
#include "tests/support/TestGame.h"
#include "ui/sound/AudioManager.h"
#include "ui/sound/LobbyMusic.h"
#include "ui/sound/SimpleSound.h"

namespace game {

namespace {

// A session of which only the events are needed.
class Session : public FMInGameCycleController {
public:
    InGameState state = InGameState::inited;
    bool isForced = false;
    std::shared_ptr<LvlModel> lvl = std::make_shared<LvlModel>(8, "8");

    InGameState currentInGameState() const override { return state; }
    const std::shared_ptr<LvlModel>& currentLvl() const override { return lvl; }
    bool forcedInGameResult() const override { return isForced; }
    void onCreate() override {}
    void onFrame() override {}

    // The state is already the new one when the listeners run, so they may ask the session for it;
    // exchange() hands them the old one as well.
    void go(InGameState to) { currentInGameStateChangeEventHandler.raise(std::exchange(state, to), to); }
    // Only raises the event. No result is stored, so any pair can be sent in any order.
    void end(GameResult from, GameResult to) { currentGameResultChangeEventHandler.raise(from, to); }
    static void describe(Describe<Session>&);
};
DESCRIBE(Session) { d.base<FMInGameCycleController>(); }

// Needs no sound file: a wave header and 88200 bytes of data, which at 44100 samples a second last
// two seconds at most.
Ref<AudioClip> makeClip() {
    Bytes file = WaveFile::header(1, 44100);
    file.resize(file.size() + 88200);
    return AudioClip::fromFile(file);
}

class MusicRulesTest : public testing::Test {
protected:
    void SetUp() override {
        auto list = std::make_shared<PlayList>();
        list->name = "level";
        for (auto name : {"calm", "show", "own"}) {
            auto source = SceneNode::create(name)->add<AudioSource>();
            source->clip = makeClip();
            // Without looping the clip would be over before heard() looks, 2.2 seconds later.
            source->loop = true;
            list->tracks.push_back(source->node()->add<SimpleSound>());
        }
        music().registerPlaylist(list);
        session = SceneNode::create("session")->add<Session>();
    }
    template<class Rule> Ref<Rule> makeRule(const std::string& track) {
        auto rule = SceneNode::create("rule")->add<Rule>();
        rule->audioString = track;
        rule->audioStringType = AudioStringType::trackName;
        return rule;
    }
    MusicController& music() { return AudioManager::instance()->musicController(); }
    // Lets 2.2 seconds pass first, so that a change of music is done before the current track is
    // named. Gives an empty text when nothing plays.
    std::string heard() {
        game.seconds(2.2);
        return music().currentSound() ? music().currentSound()->shortName : "";
    }

    TestGame game;
    Ref<Session> session;
};

}

TEST_F(MusicRulesTest, theLevelStartsWithItsOwnPieceAndTheShowHasAnother) {
    auto controller = SceneNode::create("music")->add<IngamePlaylistController>();
    // Holds for one pair of results only: the change from preLoss to preWin below must leave the
    // music alone, the one from unknown to preWin must not.
    auto show = makeRule<OnGameResultChangeRule>("show");
    show->fromResult = GameResult::unknown;
    show->toResult = GameResult::preWin;
    controller->actions = {makeRule<OnStartChangeRule>(""), show};
    controller->follow(session, "own");
    EXPECT_EQ(heard(), "") << "it isn't loaded yet";
    session->go(InGameState::loaded);
    EXPECT_EQ(heard(), "own");
    session->end(GameResult::preLoss, GameResult::preWin);
    EXPECT_EQ(heard(), "own");
    session->end(GameResult::unknown, GameResult::preWin);
    EXPECT_EQ(heard(), "show");
    controller->switchPlaylist("", true);
    EXPECT_EQ(heard(), "own");
    // The session is loaded already and raises nothing now, so follow() itself has to start the
    // piece.
    controller->follow(session, "calm");
    EXPECT_EQ(heard(), "calm") << "the next level in the same scene";
}

TEST_F(MusicRulesTest, rulesForLevelsHoldNowhereElse) {
    auto rule = makeRule<OnGameStateChangeRule>("calm");
    rule->toState = InGameState::started;
    rule->fromAny = true;
    // The session's level 8 meets this condition, as the first check shows by hearing calm.
    rule->additionalRules = {AbstractMusicChangeRule::AdditionalRule::bossLevel};
    rule->init(session);
    session->go(InGameState::started);
    EXPECT_EQ(heard(), "calm");
    music().play("own");
    destroy(session->node());
    game.frames(1);
    // With its session gone the rule has no level to ask about, so it must leave the piece that is
    // playing, not fail.
    rule->tryCommence();
    EXPECT_EQ(heard(), "own");
}

TEST_F(MusicRulesTest, withoutPlaylistsThePiecesTakeTurnsByTheLevelsNumber) {
    // The lobby's music is playing when the level's controller appears, which has to stop it.
    auto lobby = ComponentProvider::registerInSingleScope<LobbyMusic>()->node()->add<AudioSource>();
    lobby->clip = makeClip();
    lobby->loop = true;
    lobby->play();
    auto node = SceneNode::create("music");
    auto source = node->add<AudioSource>();
    auto controller = node->add<InGameMusicController>();
    controller->startMusic = makeClip();
    controller->preWinMusic = makeClip();
    controller->mainMusics = {makeClip(), makeClip(), makeClip()};
    // The controller gets one frame to start. It is never handed the session, so it has to find it
    // by itself.
    game.frames(1);
    EXPECT_FALSE(lobby->isPlaying());
    EXPECT_EQ(source->clip, controller->startMusic);
    session->go(InGameState::started);
    // The remainder picks one of the three pieces; a number of 8 would give index 2.
    EXPECT_EQ(source->clip, controller->mainMusics[size_t(session->lvl->calcLvlNumber() % 3)]);
    session->end(GameResult::unknown, GameResult::preWin);
    EXPECT_EQ(source->clip, controller->preWinMusic);
    // The same change of results is sent twice: a forced result leaves the volume at 1, an
    // ordinary one halves it.
    session->isForced = true;
    session->end(GameResult::preWin, GameResult::win);
    EXPECT_EQ(source->volume, 1);
    session->isForced = false;
    session->end(GameResult::preWin, GameResult::win);
    EXPECT_EQ(source->volume, 0.5f);
}

}
