// What each collecting service hears of the game.
#include "core/eventbus/GameEvents.h"
#include "core/ports/IFocusGroupController.h"
#include "core/settings/CustomBuildSettings.h"
#include "data/parameters/GameParameters.h"
#include "data/profile/UserProfileController.h"
#include "dialogue/Events.h"
#include "dialogue/database/QuestModel.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"
#include "goods/adverts/Kestrune.h"
#include "goods/products/InAppCurrencyProductController.h"
#include "net/BaseServerApiManager.h"
#include "telemetry/PlayerConsent.h"
#include "telemetry/analytics/FirebaseAnalyticsTracker.h"
#include "telemetry/analytics/FocusGroupChangeDisabler.h"
#include "telemetry/analytics/GameAnalyticsTracker.h"
#include "telemetry/analytics/KestruneAnalyticsTracker.h"
#include "telemetry/analytics/UniversalAnalyticsController.h"
#include "telemetry/analytics/UniversalAnalyticsModule.h"
#include "telemetry/analytics/VexelAnalyticsIntegration.h"
#include "telemetry/collector/FileEventStorage.h"
#include "telemetry/collector/ServerApiV2AnalyticsTracker.h"
#include "tests/goods/products/Sales.h"
#include "tests/support/OpenSession.h"

namespace game {

namespace {

using Heard = std::vector<std::string>;
using Args = GameEventsArgs::Args;

// Registered as doubles in the fixture's constructor and replaced with plain ones in its
// destructor, so both loops must run over the same names. A service left out of this list would go
// unheard by the tests.
constexpr const char* services[]{"Firebase", "GameAnalytics", "AppsFlyer", "AppMetrica", "VexelAnalytics"};

// Turns the calls an analytics tracker makes into lines such as "AppMetrica: game_start_level
// level_number=12". All the doubles write into one list, so the tests see the order across
// services as well as within one.
class TrackedService : public AnalyticsSdk {
public:
    TrackedService(std::string name, Heard& heard) : name_(std::move(name)), heard_(heard) {}

    // The settings are left out of the line. The base class still gets the callback, so the
    // completion of the start is handled there and not here.
    void start(const Parameters& settings, Action<std::string> done) override {
        note("starts", {});
        AnalyticsSdk::start(settings, done);
    }
    void stop() override { note("stops", {}); }
    void event(const std::string& name, const Parameters& parameters) override { note(name, parameters); }
    void purchase(const Parameters& parameters) override { note("purchase", parameters); }
    void setProperty(const std::string& name, const std::string& value) override {
        note(name + " is " + value, {});
    }
    void setUserId(const std::string& id) override { note("user " + id, {}); }
    void sendNow() override { note("sends", {}); }

private:
    // Parameters are appended in the order in which the map yields them, and the expected strings
    // in the tests depend on that order and on the text form of each value.
    void note(std::string text, const Parameters& parameters) {
        for (auto& [key, value] : parameters) text += " " + key + "=" + value.to<std::string>();
        heard_.push_back(name_ + ": " + text);
    }

    const std::string name_;
    // Belongs to the fixture. The double is handed over to Sdk, so it must be replaced there
    // before the fixture's list is gone.
    Heard& heard_;
};

// The publisher's kit is set through another overload of Sdk::set and has no name of its own,
// hence the fixed "Kit" in its lines.
class TrackedKit : public PublisherSdk {
public:
    explicit TrackedKit(Heard& heard) : heard_(heard) {}
    void start() override { heard_.push_back("Kit: starts"); }
    void stop() override { heard_.push_back("Kit: stops"); }

private:
    Heard& heard_;
};

// Arguments of a level event with the title and the number kept apart: level("Old Pier", 12) leads
// to level_name=Old Pier for Firebase and to progression01=level12 for GameAnalytics. With
// isMainSeason false the table below expects silence.
Args level(const char* title, int number, bool isMainSeason = true) {
    return {{"lvlTitle", title},         {"isMainSeason", isMainSeason}, {"level", std::to_string(number)},
            {"episodeName", "Palm Bay"}, {"episodeTitle", "Palm Bay"},   {"currentScore", 0},
            {"difficulty", 1},           {"isFirstLevelComplete", true}, {"progress", 0.5}};
}

// As the first base of the fixture it is constructed before Sales and destroyed after it, so the
// extra model type is listed for the whole life of Sales. The list is static, and clearing it
// keeps the type out of later tests.
struct Quests {
    Quests() { TestModulesFactory::more = {&Type::of<QuestModel>()}; }
    ~Quests() { TestModulesFactory::more.clear(); }
};

}

// Builds the trackers on top of a working shop. Consent is registered but not given here, so a
// test starts with everything in place and nothing told; agree() brings it to the state most tests
// need.
class TrackersTest : Quests, public Sales {
protected:
    TrackersTest() {
        // The doubles go in before any tracker is created, so no tracker can meet the real
        // services.
        for (const char* name : services) Sdk::set(name, std::make_unique<TrackedService>(name, heard));
        Sdk::set(std::unique_ptr<PublisherSdk>(std::make_unique<TrackedKit>(heard)));
        // Together with the stored version below this makes an update from 1.9.0 to 1.10.0, which
        // shows up later as "version_update version=1.10.0". Compared as plain text, 1.10.0 would
        // come before 1.9.0.
        Device::facts().appVersion = "1.10.0";
        Prefs::setText(FirebaseAnalyticsTracker::lastVersionKey, "1.9.0");
        // The file has to be in the data folder before parameters->make() below.
        Files::replace(Device::dataFolder() / GameParameters::filename,
                       R"({"FirebaseAnalytics": {"enabled": true}})");
        parameters->make();
        ComponentProvider::instance()->node()->add<UserProfileController>()->init();
        ComponentProvider::registerComponent<IPlayerConsent>(consent);
        // Two quests that differ in location: only "hut" has one set, and only its completion is
        // expected to set Firebase's game_day, to 2.
        auto hut = std::make_shared<QuestModel>(1, "hut"), letter = std::make_shared<QuestModel>(2, "letter");
        hut->location = 2;
        D::i<AbstractGEManager>()->getModelManager()->addOrUpdateModels(Type::of<QuestModel>(), {hut, letter},
                                                                        false);
        // The order of these components is the order in which the services are served, and the
        // expected lists rely on it: Firebase, GameAnalytics, those behind Kestrune, then
        // VexelAnalytics.
        auto trackers = SceneNode::create("Trackers");
        trackers->add<FirebaseAnalyticsTracker>();
        trackers->add<GameAnalyticsTracker>()->interestingResources = {"gold", "nonsense", "bonusLife"};
        trackers->add<KestruneAnalyticsTracker>();
        trackers->add<VexelAnalyticsIntegration>();
        trackers->add<ServerApiV2AnalyticsTracker>(); // without a server it is silent
        auto node = SceneNode::create("Analytics");
        node->add<UniversalAnalyticsModule>()->usedAnalytics = trackers;
        node->add<UniversalAnalyticsController>();
        // Kept in a Ref because one test destroys it to see which lines come only with the kit.
        kit = SceneNode::create("Kit")->add<Kestrune>();
        wait();
    }
    // The doubles write into the heard member of this object. Putting plain services in their
    // place here, while the list still exists, leaves nothing that could write to it during the
    // teardown of the bases or in the next test.
    ~TrackersTest() override {
        for (const char* name : services) Sdk::set(name, std::make_unique<AnalyticsSdk>());
        Sdk::set(std::make_unique<PublisherSdk>());
    }

    // Gives consent, lets the services start and drops what they said meanwhile, so that a test's
    // expected lists need no start-up lines.
    void agree() {
        consent->give();
        wait();
        heard.clear();
    }
    // Trackers are served one per frame, as UniversalAnalyticsTest shows, so with five of them the
    // last hears an event four frames after the first. Eight frames leave room to spare.
    Heard after(const std::string& event, const Args& args = {}) {
        heard.clear();
        D::i<GameEventManager>()->notify(event, std::make_shared<GameEventsArgs>(nullptr, args));
        game.frames(8);
        return heard;
    }
    // By all but the service that hears everything.
    Heard chosenAfter(const std::string& event, const Args& args = {}) {
        // The filter works on the member itself, so the lines of VexelAnalytics are gone from
        // heard too, not just from the returned copy.
        after(event, args);
        std::erase_if(heard, [](auto& text) { return text.starts_with("VexelAnalytics"); });
        return heard;
    }

    Heard heard;
    std::shared_ptr<GameParameters> parameters = std::make_shared<GameParameters>(false);
    std::shared_ptr<PlayerConsent> consent = std::make_shared<PlayerConsent>();
    Ref<Kestrune> kit;
};

TEST_F(TrackersTest, eachServiceHearsWhatItShould) {
    agree();
    // The rows share one running session and are not isolated from each other. The level rows mark
    // the thresholds: winning level 1 adds tutorial_begin, level 5 adds tutorial_complete and
    // af_level_achieved5 for both AppsFlyer and Firebase, and level 25 adds neither. A premature
    // exit is a failure for GameAnalytics only, while a lost level also reaches AppMetrica.
    const struct {
        const char* event;
        Args args;
        // An empty list means that nobody but VexelAnalytics may speak. For quests that holds in
        // the Active state; Success reaches GameAnalytics alone, and Abandoned is the state that
        // counts as passed for Firebase.
        Heard calls;
    } table[]{
        {"StartScenario.startLvl",
         level("Old Pier", 12),
         {"Firebase: level_start level_name=Old Pier level=12 current_gold=100",
          "GameAnalytics: progression status=Start progression01=level12",
          "AppMetrica: game_start_level level_number=12", "AppMetrica: sends"}},
        {"WinScenario.win",
         level("First Steps", 1),
         {"Firebase: level_up level=1 current_gold=100", "Firebase: level_end level=1 current_gold=100",
          "Firebase: tutorial_begin", "GameAnalytics: progression status=Complete progression01=level1",
          "AppMetrica: game_complete_level level_number=1", "AppMetrica: sends"}},
        {"WinScenario.win",
         level("5", 5),
         {"Firebase: level_up level=5 current_gold=100", "Firebase: level_end level=5 current_gold=100",
          "Firebase: tutorial_complete", "GameAnalytics: progression status=Complete progression01=level5",
          "AppsFlyer: af_level_achieved5", "Firebase: af_level_achieved5",
          "AppMetrica: game_complete_level level_number=5", "AppMetrica: sends"}},
        {"WinScenario.win",
         level("Fog", 25),
         {"Firebase: level_up level=25 current_gold=100", "Firebase: level_end level=25 current_gold=100",
          "GameAnalytics: progression status=Complete progression01=level25",
          "AppMetrica: game_complete_level level_number=25", "AppMetrica: sends"}},
        {"WinScenario.win", level("Chest", 5, false), {}},
        {"LoseScenario.lose",
         level("Fog", 7),
         {"GameAnalytics: progression status=Fail progression01=level7",
          "AppMetrica: game_fail_level level_number=7", "AppMetrica: sends"}},
        {"LoseScenario.prematureExit",
         level("Fog", 7),
         {"GameAnalytics: progression status=Fail progression01=level7"}},
        {"DeepLink.Used",
         {{"deepLink", "welcome"}},
         {"Firebase: deeplink_used name=welcome current_gold=100"}},
        {"PopupManager.openPopup",
         {{"popupName", "Tournaments/SurfingTournament/SurfingTournamentMain"}},
         {"Firebase: popup_t_attempt name=Tournaments/SurfingTournament/SurfingTournamentMain "
          "current_gold=100"}},
        {"PopupManager.openPopup",
         {{"popupName", "Events/Kites"}},
         {"Firebase: popup_streak2 name=Events/Kites current_gold=100"}},
        {"PopupManager.openPopup", {{"popupName", "ExitPopup"}}, {}},
        {"clan_help", {}, {"Firebase: clan_help"}},
        {"QuestStateEvent", {{"questName", "hut"}, {"questState", QuestState::Active}}, {}},
        {"QuestStateEvent",
         {{"questName", "hut"}, {"questState", QuestState::Success}},
         {"GameAnalytics: design id=QuestStateChanged:hut:Success"}},
        {"QuestStateEvent",
         {{"questName", "hut"}, {"questState", QuestState::Abandoned}},
         {"Firebase: game_day is 2", "Firebase: quest_passed quest_name=hut current_gold=100",
          "GameAnalytics: design id=QuestStateChanged:hut:Abandoned"}},
        {"QuestStateEvent",
         {{"questName", "letter"}, {"questState", QuestState::Abandoned}},
         {"Firebase: quest_passed quest_name=letter current_gold=100",
          "GameAnalytics: design id=QuestStateChanged:letter:Abandoned"}},
    };
    // Whole lists are compared, so a line too many or in another order fails as well as a missing
    // one.
    for (auto& row : table) EXPECT_EQ(chosenAfter(row.event, row.args), row.calls) << row.event;

    // Here after() is used unfiltered, so these also check that no other service hears the two
    // events. The tracker's own number is told as value=0, but when the event brings a value, as
    // with 0.5 below, that one keeps the name and the number becomes optionalValue.
    EXPECT_EQ(after("nextStep", {{"count", 3}}),
              Heard{"VexelAnalytics: nextStep CompletedLevels=0 count=3 value=0"});
    EXPECT_EQ(after("Ads.Impression.Success", {{"value", 0.5}}),
              Heard{"VexelAnalytics: Ads.Impression.Success CompletedLevels=0 value=0.5 optionalValue=0"});
    // The frame lets the destruction take effect. The same event had two AppMetrica lines in the
    // table; they come through this component, while GameAnalytics goes on without it.
    destroy(kit);
    game.frames(1);
    EXPECT_EQ(chosenAfter("LoseScenario.lose", level("Fog", 7)),
              Heard{"GameAnalytics: progression status=Fail progression01=level7"})
        << "without the publisher's kit";
}

TEST_F(TrackersTest, purchasesAreToldWithWhatTheStoreSaysOfThem) {
    agree();
    StorePurchaseSucceeded sale;
    sale.realPriceValue = "4.99";
    sale.realPriceCurrency = "USD";
    sale.transactionId = "t1";
    sale.productId = pack;
    // A signed receipt is JSON whose Payload is again JSON in a string, from which GameAnalytics
    // gets the inner order and signature. "paid" has no such parts, and then GameAnalytics is
    // expected to stay silent. The price 4.99 is told to it as 499, in hundredths.
    for (bool isSigned : {true, false}) {
        heard.clear();
        sale.reciept = isSigned ? R"({"Payload": "{\"json\": \"order\", \"signature\": \"ink\"}"})" : "paid";
        notify(sale);
        // AppsFlyer and VexelAnalytics hear of both sales, the latter with the receipt exactly as
        // the store gave it.
        Heard expected{"AppsFlyer: af_purchase af_revenue=4.99 af_currency=USD af_quantity=1 "
                       "af_content_id=gold_pack_1",
                       "VexelAnalytics: purchase transactionId=t1 amount=4.99 currency=USD receipt=" +
                           sale.reciept + " productId=gold_pack_1"};
        // Goes to the front because the GameAnalytics tracker stands before the other two in the
        // fixture.
        if (isSigned)
            expected.insert(
                expected.begin(),
                "GameAnalytics: purchase currency=USD amount=499 itemType=shop itemId=gold_pack_1 "
                "cartType=shop receipt=order signature=ink");
        EXPECT_EQ(heard, expected);
    }
}

TEST_F(TrackersTest, whatIsEarnedAndSpentIsToldWithTheProductThatBroughtIt) {
    agree();
    // Lets three seconds of game time pass before looking, then keeps the lines about currencies
    // and resources. VexelAnalytics needs a filter of its own because its ordinary lines contain
    // "value" too. The exchange empties the list, so the next call returns only what is new.
    auto resources = [&] {
        game.seconds(3);
        std::erase_if(heard, [](auto& text) {
            return text.find("value") == text.npos && text.find("resource") == text.npos;
        });
        std::erase_if(heard, [](auto& text) { return text.starts_with("VexelAnalytics"); });
        return std::exchange(heard, {});
    };
    auto button = SceneNode::create("Button")->add<InAppCurrencyProductController>();
    button->updateProduct(D::i<AbstractGEManager>()->getModelManager()->getModel<ProductModel>(tool));
    button->tryPurchaseProduct();
    wait();
    // One purchase takes 50 gold and gives 2 bonusLife. Firebase tells the change with its sign,
    // -50, while GameAnalytics tells a positive amount and puts the direction into flow.
    EXPECT_EQ(
        resources(),
        (Heard{
            "Firebase: spend_virtual_currency virtual_currency_name=gold value=-50",
            "GameAnalytics: resource flow=Sink currency=gold amount=50 itemType=default itemId=tool",
            "GameAnalytics: resource flow=Source currency=bonusLife amount=2 itemType=default itemId=tool"}));
    // Gold that comes outside a purchase must not inherit the product of the purchase before it,
    // hence itemId=unknown.
    PlayerWallet::add("gold", 30);
    EXPECT_EQ(
        resources(),
        (Heard{
            "Firebase: earn_virtual_currency virtual_currency_name=gold value=30",
            "GameAnalytics: resource flow=Source currency=gold amount=30 itemType=default itemId=unknown"}));
}

TEST_F(TrackersTest, nothingBeginsBeforeTheYesAndAllEndsWithIt) {
    auto servers = std::make_shared<BaseServerApiManager>();
    servers->registrateServerApi(std::make_shared<OpenSession>());
    ComponentProvider::registerComponent<IServerApiManager>(servers);
    // A change of the wallet and an event, both before consent. Neither may be heard now, nor turn
    // up in the list after consent is given.
    PlayerWallet::add("gold", 5);
    after("clan_help");
    wait();
    EXPECT_EQ(heard, Heard{});

    consent->give();
    wait();
    // Sorted because the order in which the services get started is not what this test is about.
    std::ranges::sort(heard);
    EXPECT_EQ(heard, (Heard{"Firebase: fg is 1", "Firebase: starts", "Firebase: user 1",
                            "Firebase: version_update version=1.10.0", "GameAnalytics: starts", "Kit: starts",
                            "VexelAnalytics: App Started Action=AppStarted Category=Activity value=0",
                            "VexelAnalytics: starts"}));
    heard.clear();
    consent->withdraw();
    // The trackers stop within withdraw() itself, but the kit needs the next frame, which is why
    // its line comes last.
    game.frames(1);
    EXPECT_EQ(heard,
              (Heard{"Firebase: stops", "GameAnalytics: stops", "VexelAnalytics: stops", "Kit: stops"}));
    PlayerWallet::add("gold", 5);
    EXPECT_EQ(after("clan_help"), Heard{});
    // Earnings are told with a delay, so the silence right after the event would not be proof
    // enough for the gold added above.
    game.seconds(3);
    EXPECT_EQ(heard, Heard{});
}

// All that they listen to goes on without them.
TEST_F(TrackersTest, whatChangesWhileTheYesIsTakenBackReachesNobody) {
    auto servers = std::make_shared<BaseServerApiManager>();
    auto session = std::make_shared<OpenSession>();
    servers->registrateServerApi(session);
    ComponentProvider::registerComponent<IServerApiManager>(servers);
    struct Groups : IFocusGroupController {
        Event<>& focusGroupChanged() override { return changed; }
        Event<> changed;
    };
    auto groups = std::make_shared<Groups>();
    ComponentProvider::registerComponent<IFocusGroupController>(groups);
    // With an address the ServerApiV2 tracker is no longer silent, so its event file can be
    // checked at the end.
    CustomBuildSettings::instance()->releaseServers.eventServerUrl = "http://collector";
    // Touches all the sources at once: another user logs in, the focus group changes and the
    // parameters change.
    auto change = [&](const char* user) {
        session->user = user;
        session->login(true);
        groups->changed.raise();
        parameters->onChanged.raise();
    };
    agree();
    change("2");
    wait();
    // Three signals were raised, yet the user and the group must each be told just once.
    EXPECT_EQ(std::ranges::count(heard, "Firebase: user 2"), 1);
    EXPECT_EQ(std::ranges::count(heard, "Firebase: fg is 1"), 1);
    std::vector<Ref<BaseAnalyticsTracker>> kept; // so that their memory stays
    for (auto& tracker : Scenes::findAll<BaseAnalyticsTracker>()) kept.push_back(tracker);
    // No frames pass between this change and the withdrawal, so whatever it has set going is still
    // pending when consent ends.
    change("3");
    consent->withdraw();
    // Clears the stop lines of the trackers, which come at once. The kit stops a frame later, so
    // its line is the one left at the end.
    heard.clear();
    for (const char* user : {"4", "5"}) {
        change(user);
        wait();
    }
    EXPECT_EQ(heard, Heard{"Kit: stops"});
    // Events for the collector go to a file first, so silence of the services alone would not show
    // that nothing was recorded.
    EXPECT_FALSE(std::filesystem::exists(Device::dataFolder() / FileEventStorage::dataFileName));
    CustomBuildSettings::instance()->releaseServers.eventServerUrl.clear();
}

TEST_F(TrackersTest, otherStoresHaveNoAppAnalytics) {
    // Set before consent, so the services are started with this store in place. The settings are
    // shared by all tests and must be put back at the end.
    CustomBuildSettings::instance()->androidStore = Store::Amazon;
    agree();
    // In the table the same event reaches Firebase. VexelAnalytics is filtered out here, so the
    // test says nothing about it.
    EXPECT_EQ(chosenAfter("clan_help"), Heard{});
    CustomBuildSettings::instance()->androidStore = Store::GooglePlay;
}

TEST_F(TrackersTest, whoHasPaidForAQuestKeepsItsStory) {
    SceneNode::create("Lock")->add<FocusGroupChangeDisabler>();
    game.frames(2);
    auto profile = UserProfileController::instance()->userProfile();
    // The order matters, as both steps work on one profile: CanBeDone must leave the permission as
    // it was, and only then does Success take it away.
    for (auto [state, mayChange] : {std::pair(QuestState::CanBeDone, true), {QuestState::Success, false}}) {
        notify(QuestStateChanged{.questName = "hut", .questState = state});
        EXPECT_EQ(profile->questFocusGroupChangeAllowed(), mayChange);
    }
}

}
