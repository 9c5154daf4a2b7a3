// What the people of the island do by themselves, as a player would see it.
#include "core/eventbus/GameEvents.h"
#include "data/entities/Player.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/database/StoryQuests.h"
#include "dialogue/running/BarkConversations.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/scene/Time.h"
#include "level/Events.h"
#include "lobby/life/BarkCast.h"
#include "lobby/life/DustyWay.h"
#include "lobby/life/IsoIdleManager.h"
#include "tests/lobby/IslandTest.h"
#include "ui/popups/IPopupManager.h"

namespace game {

// Lets the island run and judges it by its log: reader turns each line about an idle action into
// an Idle record, and the tests and watch compare these records with what the people do on the
// field.
class IslandLifeTest : public IslandTest {
protected:
    struct Idle { // as the log tells it
        double time;
        std::string who, what, where;
    };
    std::vector<Idle> idles;
    // Takes a line such as "Idle: 12.5 s, captain and ilka, yawn at bench" apart into 12.5,
    // "captain and ilka", "yawn" and "bench"; the time loses its last two characters before it is
    // parsed. Other lines are ignored. A change to the wording of this log line has to be made
    // here too.
    Action<std::string, std::string, Log::Level> reader = [this](const std::string& text, const std::string&,
                                                                 Log::Level) {
        size_t begin = text.find("Idle: ");
        if (begin == text.npos) return;
        auto parts = Text::split(text.substr(begin + 6), ", ");
        size_t at = parts[2].find(" at ");
        idles.push_back({*Text::parse<double>(parts[0].substr(0, parts[0].size() - 2)), parts[1],
                         parts[2].substr(0, at), parts[2].substr(at + 4)});
    };

    void SetUp() override {
        IslandTest::SetUp();
        // The handler is a member so that TearDown can remove the very one added here. It holds
        // this, so it must be gone before the fixture is.
        Log::received.add(reader);
        DebugConsole::logMessageReceivedThreaded.add(reader);
    }
    void TearDown() override {
        Log::received.remove(reader);
        DebugConsole::logMessageReceivedThreaded.remove(reader);
        IslandTest::TearDown();
    }

    // Manager and people are looked up anew at each call. After start() a test has to fetch a
    // person again rather than use a reference it kept.
    static Ref<IsoIdleManager> manager() { return S::di<IsoIdleManager>(); }
    static Ref<IsoAlive> person(const std::string& name) {
        return field()->getIsoFieldObjectByName(name).as<IsoAlive>();
    }
    static void win(int movesLeft) {
        LevelWon news;
        news.movesLeft = movesLeft;
        notify(news);
    }
    static std::string eventOf(const std::string& bark) {
        auto story = DialogueDatabaseController::instance()->masterDatabase();
        // The bark's "Event" field names the occasion it is meant for, such as "win" or "loss".
        return parlivo::Field::lookupValue(story->getConversation(bark)->fields, "Event");
    }

    void watch(int minutes);

    // All that the story builds stands, and everybody has come.
    void restore() {
        UDModifications changes;
        auto models = D::i<AbstractGEManager>()->getModelManager();
        for (auto& quest : StoryQuests::instance()->quests) {
            // The things on the field and the player's quest data are changed side by side, so
            // that both tell of the same finished story.
            for (auto& [thing, state] : quest.changes()) field()->changeIsoStaticObjectState(thing, state);
            std::ranges::copy(models->getModel<QuestModel>(quest.name)
                                  ->questUserData()
                                  ->createQuestStateModifications(QuestState::Abandoned),
                              std::back_inserter(changes));
        }
        // Applied in one go after the loop, and before start(), so that the island starts from the
        // finished state.
        Player::data()->applyUDModifications(changes);
        game->seconds(1);
        start();
        // Comes last: from here on the people act by themselves, on an island that is already
        // complete.
        life.release();
    }
};

// Nobody stands about or is lost in what they do, no line comes again or from outside the picture or while somebody else speaks,
// and the log has no error.
void IslandLifeTest::watch(int minutes) {
    // Drops what was logged before, so that the verdict covers this watch alone.
    idles.clear();
    // How long a person has been busy, or been without anything to do, without a break.
    struct Spell {
        bool isBusy = false;
        double seconds = 0;
    };
    std::map<std::string, Spell> spells;
    auto story = DialogueDatabaseController::instance()->masterDatabase();
    // An action counts as spoken if its name is a conversation in the story and its cast says so.
    // Anything without a conversation is silent.
    auto isSpoken = [&](const Idle& idle) {
        auto bark = story->getConversation(idle.what); // a stroll is none
        return bark && BarkCast(*story, *bark).isSpoken;
    };
    std::vector<std::string> speakers;
    // The number of records already judged, so that each frame looks at the new ones alone.
    size_t known = 0;
    // Thirty steps a second: ten minutes make 18000 frames.
    for (int frame = 0; frame < minutes * 60 * 30; frame++) {
        game->frames(1, 1 / 30.0);
        for (; known < idles.size(); known++) {
            auto& idle = idles[known];
            auto names = Text::split(idle.who, " and ");
            auto takesPart = [&](auto& name) { return std::ranges::count(names, name) > 0; };
            if (isSpoken(idle)) {
                for (auto& name : names) {
                    Vec2 place = person(name)->node()->position().xy();
                    EXPECT_TRUE(DustyWay::isSeen(place)) << name << " says unseen " << idle.what;
                }
                // Those who spoke last may still be at it. A new line may begin while they are
                // busy only if they take part in it themselves.
                for (auto& name : speakers)
                    EXPECT_FALSE(manager()->isCharacterBusy(name) && !takesPart(name))
                        << idle.what << " begins while " << name << " speaks";
                speakers = names;
            } else {
                // Whoever has begun something silent is no longer speaking.
                std::erase_if(speakers, takesPart);
            }
        }
        for (auto& person : field()->isoAlives()) {
            if (!person->isCharacterEnabled()) continue;
            Spell& spell = spells[person->name];
            bool isBusy = manager()->isCharacterBusy(person->name);
            // The right side still sees the old spell: the same state adds a frame, a change
            // starts again from 0.
            spell = {isBusy, isBusy == spell.isBusy ? spell.seconds + 1 / 30.0 : 0};
            constexpr double longestWay = 35; // from one island to the other
            // Busy may last 40 + 35 = 75 seconds, since a walk to the other island can be part of
            // it; standing about may last 12.
            double longest = isBusy ? 40 + longestWay : 12;
            ASSERT_LT(spell.seconds, longest)
                << person->name << (isBusy ? " is busy with " : " stands about after ")
                << (idles.empty() ? "nothing" : idles.back().what);
        }
    }
    std::set<std::string> said;
    std::map<std::string, double> done;
    std::map<std::string, int> count;
    for (auto& idle : idles) {
        auto& [time, who, what, where] = idle;
        // A shared action counts for the first name alone: "captain and ilka" adds one to captain.
        count[who.substr(0, who.find(' '))]++;
        // The set is touched for spoken lines alone, so a silent action may come back, under the
        // rule that follows.
        EXPECT_TRUE(!isSpoken(idle) || said.insert(what).second) << what << " is said twice";
        // The same people may do the same thing at the same place again after more than 120
        // seconds: at 100 and 230 is fine, at 100 and 200 is not. The time is measured from the
        // last occasion, hence the update at the end of the loop.
        auto [last, isNew] = done.try_emplace(who + what + where, time);
        EXPECT_TRUE(isNew || time - last->second > 120)
            << who << " does " << what << " again after " << time - last->second << " s";
        last->second = time;
    }
    // Three actions in two minutes at the least: ten minutes ask for 15 from each person who is
    // there.
    for (auto& person : field()->isoAlives())
        EXPECT_TRUE(!person->isCharacterEnabled() || count[person->name] >= 3 * minutes / 2) << person->name;
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(IslandLifeTest, tenMinutesPassWithoutABlemish) {
    restore();
    watch(10);
}

// Both islands are home to all of them: they go over and come back, and stand neither in the sea nor in a thing nor in each
// other.
TEST_F(IslandLifeTest, halfAnHourLeadsEverybodyToBothIslands) {
    constexpr int bridge[] = {18, 22}; // its tiles from left to right
    restore();
    std::map<std::string, std::set<bool>> islands; // true: the further one
    std::set<std::string> misplaced;
    // Walkers and sitters are left out, as they may rightly pass over or rest on a taken tile.
    auto isAtRest = [](IsoAlive& person) {
        return person.isCharacterEnabled() && !person.seat() && person.currentAnimRig()->isIdle();
    };
    // Half an hour in steps of a tenth, looked at once a second.
    for (int second = 0; second < 30 * 60; second++) {
        game->frames(10, 0.1);
        for (auto& person : field()->isoAlives()) {
            if (!person->isCharacterEnabled()) continue;
            TileLight tile = person->getTile();
            // Tiles 18 to 22 belong to neither island, so standing on the bridge proves nothing.
            if (tile.x < bridge[0] || tile.x > bridge[1]) islands[person->name].insert(tile.x > bridge[1]);
            if (!isAtRest(*person)) continue;
            // Places are gathered in a set rather than failed at once, so each one is reported
            // once and the whole half hour is seen.
            std::string where = Text::format("{0} at {1} {2}", person->name, tile.x, tile.y);
            if (!field()->tiles().isFree(tile)) misplaced.insert(where);
            for (auto& other : field()->isoAlives())
                if (other != person && isAtRest(*other) && other->getTile() == tile)
                    misplaced.insert(where + " with " + other->name);
        }
    }
    EXPECT_EQ(misplaced, std::set<std::string>());
    EXPECT_EQ(islands.size(), 7u);
    // A set of bool with two members means that the person was seen on both sides.
    for (auto& [name, seen] : islands) EXPECT_EQ(seen.size(), 2u) << name;
}

TEST_F(IslandLifeTest, theRuinHasItsLifeToo) {
    // No restore() here: the same rules have to hold on the island as the fixture sets it up.
    life.release();
    watch(10);
}

TEST_F(IslandLifeTest, theyHaveAWordToSayAboutTheLastLevelOnce) {
    game->seconds(6);
    for (auto [event, raise] : {std::pair<std::string, std::function<void()>>{"win", [] { win(3); }},
                                {"close win", [] { win(0); }},
                                {"loss", [] { notify(LevelLost{}); }},
                                {"leaving", [] { notify(LevelLeft{}); }}}) {
        // The news comes before the island is entered, and the records are cleared between the
        // two, so the one that follows belongs to this event.
        raise();
        idles.clear();
        enter();
        game->seconds(4.5);
        ASSERT_EQ(idles.size(), 1u) << event;
        EXPECT_EQ(eventOf(idles[0].what), event);
        // The records are not cleared this time: a count that stays at 1 means the second visit
        // adds nothing.
        enter();
        game->seconds(6);
        EXPECT_EQ(idles.size(), 1u) << "it was told";
    }
}

TEST_F(IslandLifeTest, nobodySaysTheSameAfterTwoLevelsInARow) {
    std::vector<std::string> words;
    for (int level = 0; level < 5; level++) {
        win(3);
        idles.clear();
        enter();
        game->seconds(4.5);
        ASSERT_EQ(idles.size(), 1u);
        words.push_back(idles[0].what);
    }
    // Compares neighbours alone: a line may come back later, but not after the very next level.
    EXPECT_EQ(std::ranges::adjacent_find(words), words.end()) << words[0];
}

TEST_F(IslandLifeTest, whomATalkHasLeftSittingGetUpOneAfterTheOtherAndGoOnLiving) {
    restore();
    std::vector<std::string> all;
    for (auto& person : field()->isoAlives()) {
        // Names are kept rather than people, because start() below calls for a fresh look at each
        // of them.
        all.push_back(person->name);
        person->onConversationStarted();
        person->doActionAnimate("sit_down");
    }
    game->seconds(2);
    // The talk is over while they still sit, so it is the saved pose and not a running talk that
    // has to outlast the restart.
    for (auto& name : all) person(name)->onConversationEnded();
    game->pause(); // as a phone does before it ends the game
    start();
    life.release();
    auto sitters = [&] {
        return std::ranges::count_if(all, [](auto& name) { return *person(name)->hasSavedAnimation(); });
    };
    EXPECT_EQ(sitters(), 7) << "they sit where they sat";
    for (auto& name : all) EXPECT_FALSE(manager()->isCharacterBusy(name)) << name;
    // Lets the first one get up from second 0 on, as 0 - (-5) is more than 4.9.
    double last = -5;
    // The limit of 120 seconds ends the loop even if somebody stays seated.
    for (long left = 7; left > 0 && Time::now() < 120;) {
        game->frames(1, 0.1);
        if (sitters() == left) continue;
        // Counts down by one for each change, so two who rise within the same step of 0.1 seconds
        // are caught.
        EXPECT_EQ(sitters(), --left) << "two at once";
        // Five seconds lie between two of them, less a tenth for the length of a step.
        EXPECT_GT(Time::now() - last, 4.9);
        last = Time::now();
    }
    watch(2);
}

TEST_F(IslandLifeTest, atSixTheBellRingsAndThenTheySitDownToSupper) {
    restore();
    // The coming midnight, so that both hours set below lie ahead of the present time and the
    // clock does not run backwards.
    auto day = std::chrono::floor<std::chrono::days>(DateTimeProvider::now()) + std::chrono::days(1);
    DateTimeProvider::setNow(day + std::chrono::hours(17));
    EXPECT_FALSE(manager()->placeOfTheHour());
    DateTimeProvider::setNow(day + std::chrono::hours(18));
    EXPECT_EQ(manager()->placeOfTheHour()->name, "bell") << "where the island is seen first now";
    idles.clear();
    game->seconds(150);
    std::map<std::string, int> done;
    for (auto& idle : idles) {
        // Looking up "six_sharp" before it was counted gives 0, so a supper that comes before the
        // bell fails.
        EXPECT_TRUE(done["six_sharp"] || !idle.what.starts_with("supper_")) << "the bell comes first";
        // Counted by the part before the underscore and by the full name: "supper_a" adds to
        // "supper" and to "supper_a". This lets the test ask for any five suppers but for one
        // exact bell.
        done[idle.what.substr(0, idle.what.find('_'))]++;
        done[idle.what]++;
    }
    EXPECT_EQ(done["six_sharp"], 1);
    EXPECT_GE(done["supper"], 5);
}

TEST_F(IslandLifeTest, aTapOnABenchSendsTheCaptainThereWhateverHeDoes) {
    life.release();
    game->seconds(3.5);
    person("captain")->doActionAnimate("yawn");
    // The yawn has only just begun, so the tap reaches him in the middle of another action.
    game->seconds(0.2);
    manager()->tryStartIdleOnUserClick(*thing("bench"));
    game->seconds(12);
    EXPECT_LE(person("captain")->isoDistanceTo(thing("bench")->isoPosition()), 4);
}

TEST_F(IslandLifeTest, theyStandStillUnderAPopupAndGoOnWhereTheyWere) {
    auto captain = person("captain");
    captain->doActionMove(8, 5, "", 0, 180);
    game->seconds(1);
    auto popups = D::i<IPopupManager>();
    popups->openPopup("GetLifes/fm_GetLifesPopup");
    // The place is read a second after the popup opened, so that only movement under the open
    // popup counts.
    game->seconds(1);
    Vec2 before = captain->isoPosition();
    game->seconds(1);
    EXPECT_EQ(captain->isoPosition(), before);
    EXPECT_TRUE(captain->isHidden());
    popups->closePopup(popups->activePopup());
    game->seconds(1.5);
    EXPECT_FALSE(captain->isHidden());
    EXPECT_NE(captain->isoPosition(), before);
    game->seconds(9);
    // He arrives without a second order: the popup held the move up and did not cancel it.
    EXPECT_TRUE(captain->getTile() == (TileLight{8, 5}));
}

TEST_F(IslandLifeTest, whenAPopupLeadsToTheNextTheyAreSeenAgainAfterIt) {
    auto popups = D::i<IPopupManager>();
    // From 0 to 3 frames between the two popups, because whether people come back could depend on
    // how closely the second follows the first.
    for (int framesBetween = 0; framesBetween < 4; framesBetween++) {
        popups->openPopup("GetLifes/fm_GetLifesPopup");
        game->seconds(1);
        popups->closePopup(popups->activePopup());
        game->frames(framesBetween);
        popups->openPopup("RatingPopup");
        game->seconds(1);
        EXPECT_TRUE(person("captain")->isHidden());
        popups->closePopup(popups->activePopup());
        game->seconds(1);
        EXPECT_FALSE(person("captain")->isHidden()) << framesBetween;
    }
}

TEST_F(IslandLifeTest, aConversationStopsAllOfThemWithinAFrameAndLifeGoesOnAfterwards) {
    auto captain = person("captain"), ilka = person("ilka");
    auto barks = DialogueManager::instance()->node()->get<BarkConversations>();
    barks->startBarkConversation("full_sail", "captain", {"ilka"});
    game->seconds(2);
    EXPECT_TRUE(barks->isAnyActive());
    int stops = 0;
    // A running count: the hard stop makes it 1, the soft stop of a sitter 2 and the stop of an
    // empty island 3.
    manager()->allIdleActivityStopped.add([&] { stops++; });
    manager()->hardStopAllIdleActivity();
    game->frames(2);
    EXPECT_EQ(stops, 1);
    EXPECT_FALSE(barks->isAnyActive());
    // Not busy is not enough: for a second nobody may drift on from a walk that was under way.
    Vec2 place = ilka->isoPosition();
    game->seconds(1);
    EXPECT_EQ(ilka->isoPosition(), place);
    for (auto& who : {captain, ilka}) {
        EXPECT_TRUE(who->currentAnimRig()->isIdle());
        EXPECT_FALSE(manager()->isCharacterBusy(who->name));
    }
    captain->doActionAnimate("sit_down");
    game->seconds(2);
    manager()->softStopAllIdleActivity();
    game->seconds(2);
    EXPECT_EQ(stops, 2) << "who sits gets up first";
    for (auto& who : field()->isoAlives())
        if (who->isCharacterEnabled()) who->disableCharacter({});
    game->seconds(1);
    manager()->softStopAllIdleActivity();
    game->frames(2);
    EXPECT_EQ(stops, 3) << "nobody is there to be stopped";

    captain->enableCharacter({});
    // Cleared so that the records found at the end come from life after the stops.
    idles.clear();
    life.release();
    game->seconds(14);
    EXPECT_FALSE(idles.empty());
}

TEST_F(IslandLifeTest, whoSitsDownTakesASeatAndKeepsIt) {
    for (auto name : {"bench", "table"})
        field()->changeIsoStaticObjectState(name, thing(name)->states[1].name);
    game->seconds(2);
    auto captain = person("captain");
    captain->enableCharacter(6, 11, 180, {});
    ASSERT_TRUE(IsoSpots::freeSeatNear(*captain));
    EXPECT_GT(IsoSpots::freeSeatNear(*captain)->place.x, 7) << "who stands at the table sits at the table";
    captain->enableCharacter(4, 7, 180, {});
    auto seat = IsoSpots::freeSeatNear(*captain);
    // Must hold before the seat is read through *seat below.
    ASSERT_TRUE(seat);
    captain->onConversationStarted();
    captain->reserveSeat(*seat);
    captain->doActionAnimate("sit_down");
    game->seconds(2);
    Vec2 sits = captain->isoPosition();
    // Sitting moves him more than half a unit, so the later checks can tell the seat from the
    // place where he stood.
    EXPECT_GT(distance(sits, {4, 7}), 0.5f);
    auto other = IsoSpots::freeSeatNear(*person("ilka"));
    // A reserved seat is not offered to others; Ilka may get none at all or one elsewhere.
    EXPECT_TRUE(!other || distance(other->place, seat->place) > 0.5f);
    captain->onConversationEnded();
    game->pause();
    start();
    captain = person("captain");
    EXPECT_LT(distance(captain->isoPosition(), sits), 0.01f);
    captain->cancelAction({});
    game->seconds(2);
    // The place where he stood has to survive the restart together with the seat, and he returns
    // to it exactly.
    EXPECT_TRUE(captain->isoPosition() == Vec2(4, 7)) << "back where he stood";
}

TEST_F(IslandLifeTest, whoSitsOnARoofIsOnTheGroundWhenThePlayerComesBack) {
    field()->changeIsoStaticObjectState("ladder", "restored");
    game->seconds(1);
    auto captain = person("captain");
    // Holds captain by reference, so after the new lookup at the end it reads the person of the
    // restarted game.
    auto height = [&] { return captain->isoObject()->position().z; };
    captain->enableCharacter(26, 11, 180, {});
    auto near = IsoSpots::freeSeatNear(*captain);
    EXPECT_TRUE(!near || near->height == 0) << "nobody climbs up there by himself";
    captain->onConversationStarted();
    // Asked for by its thing, the roof seat is given, while the search near the captain above
    // leaves it out.
    captain->reserveSeat(*IsoSpots::freeSeatAt(*thing("ladder"), *captain));
    captain->doActionAnimate("sit_down");
    game->seconds(2);
    EXPECT_GT(height(), 2);
    captain->onConversationEnded();
    game->pause();
    start();
    captain = person("captain");
    EXPECT_LE(height(), 1) << "a seat's height";
}

}
