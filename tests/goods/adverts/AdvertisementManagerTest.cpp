/*
 * Checks how the events of an advert network become one result for whoever asked for a film, and
 * what follows from it: rewards, muted music, a locked screen, told events and rests between
 * films. The tests share the Cinema fixture, and most call open() before they ask for a film. They
 * then play the network's part, by play() or by raising its events one at a time, and let game
 * time pass. Rewards and watched films are read back from the player's profile.
 */
#include "core/ports/IPlayerConsent.h"
#include "engine/base/Files.h"
#include "goods/adverts/AdsProductController.h"
#include "goods/adverts/Kestrune.h"
#include "goods/spare/DisabledAdsProvider.h"
#include "goods/spare/KestruneAdsProvider.h"
#include "tests/goods/adverts/Cinema.h"
#include "ui/sound/AudioManager.h"
#include "ui/sound/SimpleSound.h"

namespace game {

using AdvertisementManagerTest = Cinema;
using enum AdsResult;

TEST_F(AdvertisementManagerTest, manyAnswersOfANetworkMakeOneResult) {
    constexpr auto film = AdsSdk::Kind::Rewarded;
    const struct {
        const char* what;
        std::function<void()> answers;
        // With 0 the result must be there as soon as the answers are given, without a frame
        // passing.
        double seconds; // after which the result is there, and not half a second before
        AdsResult result;
        std::string description = "Unknown";
    } cases[] = {
        {"seen", [&] { play(true); }, 0, Finished},
        {"rewarded after its end",
         [&] {
             play(false);
             game.seconds(0.5);
             network->rewarded.raise("");
             network->rewarded.raise("");
         },
         0, Finished},
        {"closed before its end", [&] { play(false); }, 1, Skipped},
        {"refused",
         [&] {
             network->failed.raise(film, {7, "sold out"});
         },
         0, Failed, "sold out"},
        {"never begins", [] {}, 8, Failed, "No answer"},
        {"never ends", [&] { network->opened.raise(film); }, 180, Failed, "No answer"},
    };
    open();
    for (auto& one : cases) {
        SCOPED_TRACE(one.what);
        std::vector<AdShowResult> results;
        manager->showRewarded(
            "Here", [&](const AdShowResult& result) { results.push_back(result); }, true);
        one.answers();
        if (one.seconds > 0) {
            // Stops half a second short of the time, then goes half a second beyond it, so a
            // result that is too early or too late fails.
            game.seconds(one.seconds - 0.5);
            EXPECT_TRUE(results.empty());
            game.seconds(1);
        }
        ASSERT_EQ(results.size(), 1u);
        EXPECT_EQ(results[0].result, one.result);
        EXPECT_EQ(results[0].errorDescription, one.description);
        game.seconds(2);
        EXPECT_EQ(results.size(), 1u);
        EXPECT_FALSE(manager->isShowing());
    }
    // These are the two cases that end in Finished.
    EXPECT_EQ(profile().advertisementModels().size(), 2u) << "only what was seen counts";
}

TEST_F(AdvertisementManagerTest, aRewardCountsHoweverLateUntilTheNextFilmBegins) {
    open();
    auto watch = SceneNode::create("Watch")->add<AdsProductController>();
    watch->updateProduct(tool);
    auto watchAndClose = [&] {
        watch->tryPurchaseProduct();
        play(false);
        // Longer than the second a closed film waits for its reward, so the purchase has been
        // given up before the reward comes.
        game.seconds(3);
        EXPECT_FALSE(watch->isPurchasing());
    };
    watchAndClose();
    watchAndClose();
    destroy(watch->node()); // with its window
    // One film is worth 2 lives. Of two late rewards one counts, for the later film: the earlier
    // one lost its claim when the next began.
    for (int time = 0; time < 2; time++) network->rewarded.raise("");
    game.frames(2);
    EXPECT_EQ(has("bonusLife"), 2);
    EXPECT_EQ(profile().advertisementModels().size(), 1u);
}

TEST_F(AdvertisementManagerTest, nobodyHearsTheGamesMusicBelowAFilm) {
    auto music = std::make_shared<PlayList>();
    auto node = SceneNode::create("Piece");
    node->add<AudioSource>();
    auto piece = node->add<SimpleSound>();
    music->tracks = {piece};
    AudioManager::instance()->musicController().registerPlaylist(music);
    open();
    // Both ways out of a film, closing and failing, must give the sound back.
    for (bool isRefused : {false, true}) {
        network->opened.raise(AdsSdk::Kind::Interstitial);
        EXPECT_TRUE(piece->mute());
        if (isRefused)
            network->failed.raise(AdsSdk::Kind::Interstitial, {7, "it broke"});
        else
            network->closed.raise(AdsSdk::Kind::Interstitial);
        EXPECT_FALSE(piece->mute());
    }
}

TEST_F(AdvertisementManagerTest, aFilmIsRewardedThoughThePhoneIsPutAwayForLongMeanwhile) {
    constexpr auto film = AdsSdk::Kind::Rewarded;
    open();
    for (bool isClosed : {false, true}) {
        std::vector<AdsResult> results;
        manager->showRewarded(
            "Here", [&](const AdShowResult& result) { results.push_back(result.result); }, true);
        network->opened.raise(film);
        if (isClosed) network->closed.raise(film);
        // The time away must not count towards the waits. Otherwise the closed film would end as
        // Skipped and the open one as Failed before the reward is raised.
        game.pause();
        game.resume(600);
        game.frames(2);
        network->rewarded.raise("");
        if (!isClosed) network->closed.raise(film);
        game.seconds(2);
        EXPECT_EQ(results, std::vector{Finished}) << isClosed;
    }
}

TEST_F(AdvertisementManagerTest, aFilmWhoseEndIsNeverToldHoldsTheScreenForThreeMinutes) {
    // Hands out locks from its own Lockable, so the test can see whether the manager still holds
    // one.
    struct Screen : IUILocker {
        Lock lockGui(bool) override { return locks.lock(); }
        Lockable locks;
    };
    auto screen = std::make_shared<Screen>();
    ComponentProvider::registerComponent<IUILocker>(screen);
    open();
    for (auto kind : {AdsSdk::Kind::Rewarded, AdsSdk::Kind::Interstitial}) {
        if (kind == AdsSdk::Kind::Rewarded)
            manager->showRewarded("Here", {}, false);
        else
            manager->showAds("Here", {});
        network->opened.raise(kind);
        // Neither a reward nor the word that the film was shown frees the screen. Without a
        // closing event it takes the limit of 180 seconds: still locked after 179, free after 181.
        // The empty callbacks must do no harm on the way.
        kind == AdsSdk::Kind::Rewarded ? network->rewarded.raise("") : network->shown.raise();
        game.seconds(179);
        EXPECT_TRUE(screen->locks.isLocked());
        game.seconds(2);
        EXPECT_FALSE(screen->locks.isLocked());
        EXPECT_FALSE(manager->isShowing());
    }
}

TEST_F(AdvertisementManagerTest, theSecondOfTwoFilmsFailsAtOnceAndTheFirstGoesOn) {
    open();
    std::vector<std::string> results;
    for (const char* place : {"first", "second"})
        manager->showRewarded(
            place,
            [&, place](const AdShowResult& r) { results.push_back(place + std::to_string(r.isWatched())); },
            false);
    EXPECT_EQ(results, std::vector<std::string>{"second0"});
    play(true);
    EXPECT_EQ(results, (std::vector<std::string>{"second0", "first1"}));
}

TEST_F(AdvertisementManagerTest, everybodyHearsWhereAFilmWasShownAndHowItEnded) {
    std::vector<std::string> heard;
    subscribe<RewardedAdOpened>(
        {[&](const RewardedAdOpened& e) { heard.push_back("opened " + e.location); }});
    subscribe<RewardedAdShown>({[&](const RewardedAdShown& e) {
        heard.push_back(e.location + " " + e.result + " " + e.code + " " + e.description);
    }});
    open();
    manager->showRewarded("Here", {}, false);
    play(true);
    game.frames(2);
    // A film that went well carries the code -1 and the description "Unknown", so listeners must
    // not take these for a failure.
    EXPECT_EQ(heard, (std::vector<std::string>{"opened Here", "Here Finished -1 Unknown"}));
}

TEST_F(AdvertisementManagerTest, theNetworkLearnsWhatThePlayerAllows) {
    struct Consent : IPlayerConsent {
        bool isAsked = true, isGood = false;
        bool isGiven() const override { return isGood; }
        bool isDue() const override { return isAsked; }
        // The fields are set before changed is raised, so a listener that asks isGiven or isDue
        // back gets the new answer.
        void give() override { isAsked = false, changed.raise(isGood = true); }
        void withdraw() override { changed.raise(isGood = false); }
    };
    auto consent = std::make_shared<Consent>();
    ComponentProvider::registerComponent<IPlayerConsent>(consent);
    open();
    EXPECT_TRUE(network->asked.empty()) << "not before there is an answer";
    // Must come before the consent: the network is told about children while it is being set up,
    // ahead of its start.
    parameters->change("ads", JSONNode::parse(R"({"isChildDirected": true})")); // the game server's
    consent->give();
    wait();
    EXPECT_EQ(network->loaded, 2) << "a film of each kind";
    consent->withdraw();
    // The order matters: the privacy settings and the consent come before the start. Withdrawing
    // later adds one more message and doesn't start the network again.
    EXPECT_EQ(network->asked,
              (std::vector<std::string>{"is_deviceid_optout True", "is_child_directed True",
                                        "VexelAds_coppa true", "AdMob_TFCD true", "AdMob_TFUA true",
                                        "AdMob_MaxContentRating MAX_AD_CONTENT_RATING_PG", "consent 1",
                                        "start 4", "consent 0"}));
}

TEST_F(AdvertisementManagerTest, aDeviceWithTooLittleMemoryHasNoFilms) {
    open("");
    EXPECT_TRUE(network->asked.empty());
    EXPECT_FALSE(manager->isRewardedVideoReady("Here"));
}

TEST_F(AdvertisementManagerTest, aRowOfFilmsIsFollowedByARestThatBeginsWithItsLastOne) {
    open(R"("enabledFromRAM": -1, "startFromLevel": 0)");
    EXPECT_TRUE(manager->isRewardedVideoAvailable());
    // The first film is 9 hours old, so a rest counted from it would be over. Counted from the
    // last one, an hour ago, it isn't.
    for (int hoursAgo : {9, 5, 1}) saw("any", hoursAgo * 3600);
    EXPECT_FALSE(manager->isRewardedVideoAvailable()) << "three, each within eight hours of the last";
    EXPECT_FALSE(manager->isFirstInSequence());
    profile().advertisementModels().clear();
    // The gaps of 4 and 3 hours still make a row, but its last film is 9 hours old, so the rest is
    // over and a new row may begin.
    for (int hoursAgo : {16, 12, 9}) saw("any", hoursAgo * 3600);
    EXPECT_TRUE(manager->isRewardedVideoAvailable());
    EXPECT_TRUE(manager->isFirstInSequence());
    // A negative age puts the film an hour into the future; it must not count as part of a running
    // row.
    saw("any", -3600); // while the clock was ahead
    EXPECT_TRUE(manager->isFirstInSequence());
}

TEST_F(AdvertisementManagerTest, whoWatchesAFilmToItsEndIsRewarded) {
    open();
    for (bool isSeen : {false, true}) {
        auto watch = SceneNode::create("Watch")->add<AdsProductController>();
        watch->location = "Lobby";
        watch->updateProduct(tool);
        watch->tryPurchaseProduct();
        // The second call comes while the first purchase runs and must not spoil it or pay twice.
        watch->tryPurchaseProduct(); // a double tap
        play(isSeen);
        // Covers the second in which an unrewarded film still waits for its reward.
        game.seconds(1.1);
        wait();
        EXPECT_EQ(watch->isPurchasingCompleted(), isSeen);
        EXPECT_FALSE(watch->isPurchasing());
        EXPECT_EQ(has("bonusLife"), isSeen ? 2 : 0);
    }
    EXPECT_EQ(has("gold"), 100) << "the film is the price";
    EXPECT_EQ(profile().advertisementModels().size(), 1u);
}

TEST_F(AdvertisementManagerTest, thePublishersKitKnowsWhereItsFilmsAreShown) {
    auto provider = SceneNode::create("Publisher")->add<KestruneAdsProvider>();
    provider->initialize();
    EXPECT_TRUE(provider->isRewardedAdsReady(""));
    AdShowResult result;
    provider->showRewardedAds("Here", [&](const AdShowResult& one) { result = one; });
    EXPECT_EQ(Kestrune::rewardPlacement, "Here");
    // open() isn't called here: the provider works without the manager, and showing is the one
    // thing it asks of the network.
    EXPECT_EQ(network->asked, std::vector<std::string>{"show "});
    play(true);
    EXPECT_TRUE(result.isWatched());
}

TEST_F(AdvertisementManagerTest, aBuildWithoutFilmsAnswersAtOnce) {
    auto provider = SceneNode::create("None")->add<DisabledAdsProvider>();
    std::vector<AdsResult> results;
    auto keep = [&](const AdShowResult& result) { results.push_back(result.result); };
    provider->showRewardedAds("Here", keep);
    provider->showAds("Here", keep);
    // Both answers come within the calls, with no frame between. A rewarded film counts as
    // skipped, a plain one as failed.
    EXPECT_EQ(results, (std::vector{Skipped, Failed}));
}

}
