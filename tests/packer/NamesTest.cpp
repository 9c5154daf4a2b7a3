/*
 * Writes small sets of content whose files name things in other files, packs them and checks the
 * complaints. The fixture provides a few names that exist, among them gold, add_moves_5 and
 * ShopPopup, and the tests add files that use them rightly or slightly misspelt. Many expected
 * errors hold a line number and the nearest existing name, so moving a line inside a text or
 * adding a similar name changes them too.
 */
#include "tests/packer/ContentFolder.h"

#include <gtest/gtest.h>

namespace packer {

namespace {

// Being a ContentFolder itself, it lets the tests call write and pack directly. googletest makes a
// new one for each test, so files don't carry over.
class NamesTest : public testing::Test, public ContentFolder {
protected:
    void SetUp() override {
        write("databases/gems/resources.csv", "id:int,name\n14,gold\n20,additionalMoves\n");
        write("products/levels.products", "add_moves_5: 5 additionalMoves, for 50 gold\n");
        write("resources/Popups/Shop/ShopPopup.blueprint.yaml", "node: ShopPopup\nparts: [UiRect]\n");
        write("bundles/fair/Tent.blueprint.yaml", "node: Tent\n");
    }
};

}

TEST_F(NamesTest, whatIsThereCanBeNamed) {
    write("resources/Services.asset.yaml",
          "asset: Services\nbeforeLobby: [QuestController, Panel, CrashReports]\n");
    // A popup may be named with its folder, Shop/ShopPopup, or without, and the bundle's Tent is
    // found as tent.
    write("resources/Panel.blueprint.yaml", R"(node: Panel
parts:
  - ResourceView: {resourceName: gold}
  - InAppCurrencyProductController: {defaultProductName: add_moves_5}
  - PopupButton: {PopupResource: Shop/ShopPopup}
  - HiderByPopup: {popups: [ShopPopup]}
  - SceneNodeFromAssetBundle: {path: {fullPath: tent, assetBundleName: fair}}
)");
    // The tables of databases/gems count as one entry, the folder.
    EXPECT_EQ(pack(), "bundles/fair/Tent.blueprint.yaml\ndatabases/gems/\nproducts/levels.products\n"
                      "resources/Panel.blueprint.yaml\nresources/Popups/Shop/ShopPopup.blueprint.yaml\n"
                      "resources/Services.asset.yaml");
}

TEST_F(NamesTest, whatIsNotThereIsToldWithItsPlace) {
    write("resources/Services.asset.yaml",
          "asset: Services\nbeforeLobby:\n  - QuestControler\n  - Transform\n");
    write("resources/Panel.blueprint.yaml", R"(node: Panel
parts:
  - ResourceView: {resourceName: golt}
  - InAppCurrencyProductController: {defaultProductName: add_moves_6}
  - PopupButton: {PopupResource: Shop/ShpPopup}
  - HiderByPopup: {popups: [ShopPopup, Shop]}
  - SceneNodeFromAssetBundle: {path: {fullPath: Tent, assetBundleName: resources}}
  - UILocalize: {key: first_day_titel}
  - SetConcreteBlocksGeneratorBoost: {blockViews: [bigBombBlockVieww]}
  - ButtonClickSound: {clickSound: gulll}
  - ActRow: {listOff: add resource}
  - Button: {onClick: [..:ActRow, DoActs, "gold {field}; greting"]}
  - ActRwo
  - BaseDebugToolProvider: {scenes: [Loby]}
  - Image: {sprite: ui/clok}
  - BaseSinglePlayerEvent: {requiredBundleNames: [fare]}
children:
  - {node: A, parts: [{Button: {onClick: [.., DoActs, "close"]}}]}
  - {node: B, parts: [ActRow, {Button: {onClick: [.., DoAct, "close"]}}]}
)");
    write("resources/Sign.blueprint.yaml", "use: Shop/Panle\n");
    write("resources/Hut.blueprint.yaml", R"(node: Hut
parts:
  - IsoStaticObject:
      stateList:
        - {name: new, stateBlueprintPath: Pannel, descriptionTag: first_day}
        - {name: old, stateBlueprintPath: Shop/Panel, descriptionTag: first_day_title}
)");
    write("resources/BoostOpenings.asset.yaml",
          "asset: BoostOpenings\nboosts: [{resource: additionalMove, level: 8}]\n");
    write("resources/Shop/Panel.blueprint.yaml", "node: Panel\n");
    write("resources/Lobby.scene.yaml", "scene: Lobby\n");
    write("resources/ui/clock.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='4' height='4'/>");
    write("resources/sounds/gull.sound.yaml", "sound: gull\n");
    write("resources/days.texts.csv", "KEY,English,Russian\nfirst_day_title,Hello!,Привет!\n");
    write("products/more.products", "# More\nmore: 3 golds\n");
    expectErrors({
        "products/more.products:2: there is no resource golds, did you mean gold?",
        "resources/BoostOpenings.asset.yaml:2: there is no resource additionalMove, did you mean "
        "additionalMoves?",
        "resources/Hut.blueprint.yaml:5: there is no asset Pannel",
        "resources/Hut.blueprint.yaml:5: there is no text first_day",
        "resources/Panel.blueprint.yaml:3: there is no resource golt, did you mean gold?",
        "resources/Panel.blueprint.yaml:4: there is no product add_moves_6, did you mean add_moves_5?",
        "resources/Panel.blueprint.yaml:5: there is no popup Shop/ShpPopup, did you mean ShopPopup?",
        "resources/Panel.blueprint.yaml:6: there is no popup Shop",
        "resources/Panel.blueprint.yaml:7: there is no asset resources:Tent",
        "resources/Panel.blueprint.yaml:8: there is no text first_day_titel, did you mean first_day_title?",
        "resources/Panel.blueprint.yaml:9: there is no block bigBombBlockVieww, did you mean "
        "bigBombBlockView?",
        "resources/Panel.blueprint.yaml:10: Panel: no sound is called gulll, did you mean gull?",
        "resources/Panel.blueprint.yaml:11: Panel: ActRow has no field listOff, did you mean listOf?",
        "resources/Panel.blueprint.yaml:12: Panel: there is no act greting",
        "resources/Panel.blueprint.yaml:13: Panel: there is no component ActRwo, did you mean ActRow?",
        "resources/Panel.blueprint.yaml:14: there is no scene file Loby, did you mean Lobby?",
        "resources/Panel.blueprint.yaml:15: there is no Sprite ui/clok, did you mean ui/clock?",
        "resources/Panel.blueprint.yaml:16: there is no bundle fare, did you mean fair?",
        "resources/Panel.blueprint.yaml:18: Panel/A: nothing on Panel/A has the operation DoActs, but Panel "
        "has it",
        "resources/Panel.blueprint.yaml:19: Panel/B: nothing on Panel/B has the operation DoAct, did you "
        "mean "
        "DoActs?",
        "resources/Sign.blueprint.yaml:1: there is no blueprint Shop/Panle, did you mean Shop/Panel?",
        "resources/Services.asset.yaml:3: there is no service QuestControler, did you mean QuestController?",
        "resources/Services.asset.yaml:4: there is no service Transform",
    });
}

TEST_F(NamesTest, aListOfWhichSomeAreMissingIsTold) {
    // The field wants 4 values and gets 2; a list that is too short is an error, not a partial
    // setting.
    write("resources/Race.blueprint.yaml",
          "node: Race\nparts:\n  - SkyRaceController: {opponentsScoreApplyingIntervals: [4800, 11040]}\n");
    expectErrors({"resources/Race.blueprint.yaml:3: Race: wanted 4 values"});
}

TEST_F(NamesTest, aFileThatNamesWhatGoesIsToldThoughItDidNotChange) {
    write("resources/Panel.blueprint.yaml",
          "node: Panel\nparts: [{InAppCurrencyProductController: {defaultProductName: add_moves_5}}]\n");
    // The first pack leaves its results on disk. Before the second just levels.products changes,
    // yet Panel has to be checked again, since the product it names is gone.
    pack();
    write("products/levels.products", "add_moves_8: 8 additionalMoves\n");
    EXPECT_EQ(pack(),
              "resources/Panel.blueprint.yaml:2: there is no product add_moves_5, did you mean add_moves_8?");
}

TEST_F(NamesTest, aPlaceForFilmsNeedsLimits) {
    write("resources/Offer.blueprint.yaml",
          "node: Offer\nparts:\n  - AdsAvailabilityValidator: {location: QuestLgo}\n");
    // A film place exists when ads.validation has an entry for it, so QuestLog is known from here.
    write("shipped/parameters.json", R"({"ads": {"validation": [{"location": "QuestLog"}]}})");
    expectErrors(
        {"resources/Offer.blueprint.yaml:3: there is no film place QuestLgo, did you mean QuestLog?"});
}

TEST_F(NamesTest, aReminderStandsInTheCollectionByItsIdOrItsName) {
    // One entry serves both ways of naming: the life controller finds it as hut, the state as 201.
    // 208 fits neither, so the nearest id is offered.
    write("resources/NotificationsCollection.asset.yaml",
          "asset: NotificationsCollection\npushNotifications: [{id: 201, name: hut}]\n");
    write("resources/Hut.blueprint.yaml",
          "node: Hut\nparts:\n  - LifeNotificationController: {lifeNotificationName: hut}\n"
          "  - IsoStaticObject:\n      stateList: [{name: new, notificationId: 201}]\n"
          "  - NotificationExpiredAwardAction: {id: 208}\n");
    expectErrors({"resources/Hut.blueprint.yaml:6: there is no notification 208, did you mean 201?"});
}

TEST_F(NamesTest, rowsOfTheCalendarNeedAnEventAndRewardsAMarkOfTheirOwn) {
    write("resources/live/collect.blueprint.yaml", R"(node: collect
parts:
  - CollectSinglePlayerEvent:
      subRewards:
        - {levelProgress: 3, productName: add_moves_5}
        - {levelProgress: 3, productName: add_moves_5}
        - {levelProgress: 2, productName: add_moves_5}
      PushNotifications: [{name: goldenHours}]
)");
    write("resources/live/hours.blueprint.yaml",
          "node: hours\nparts: [{CollectSinglePlayerEvent: {PushNotifications: [{name: goldenHours}]}}]\n");
    write("resources/NotificationsCollection.asset.yaml",
          "asset: NotificationsCollection\npushNotifications: [{id: 7, name: goldenHours}]\n");
    write("shipped/parameters.json", R"({"singlePlayerEventsCalendar": {
    "events": [
        {"name": "collect", "start": "3 10:00:00", "end": "7 10:00:00"},
        {"name": "colect", "start": "3 10:00:00", "end": "7 10:00:00"},
        {"fixed": "xmas", "start": "20.12", "end": "10.1"},
        {"name": "collect", "start": "3 10:00:00", "end": "1 25:00:00"},
        {"name": "collect", "start": "3 10:00:00", "end": "3 10:00:00"},
        {"fixed": "collect", "start": "20.12", "end": "30.2"},
        {"name": "hours", "start": "3 10:00:00", "end": "7 10:00:00"}
    ]},
    "hour": {}, "collect": {"targets": {"redBlock": {}, "greenBlock": {}}, "orders": [
        "40 r 60!rg",
        "200 rg 60!rb"
    ]}})");
    expectErrors({
        "resources/live/collect.blueprint.yaml:6: there is another reward at 3",
        "resources/live/collect.blueprint.yaml:7: rewards stand in the order of their marks",
        "shipped/parameters.json:4: there is no event colect, did you mean collect?",
        "shipped/parameters.json:5: there is no event xmas",
        "shipped/parameters.json:6: 1 25:00:00 is no time like 3 10:00:00",
        "shipped/parameters.json:7: the event ends as it begins",
        "shipped/parameters.json:8: 30.2 is no date like 20.12",
        "shipped/parameters.json:9: the event hours has no amounts in the parameters, did you mean hour?",
        "shipped/parameters.json:13: nothing that is collected begins with the b of the order 60!rb",
        "resources/live/hours.blueprint.yaml:2: the reminder goldenHours belongs to",
    });
}

TEST_F(NamesTest, freeRewardsThatCantBeGivenAreTold) {
    // In a DailyBonus a row lists days, and a day lists rewards of the form resource=amount. The
    // first row has 2 days, so the second with 1 is refused. The third has 2, but one is empty and
    // the other says 30 gold instead of gold=30. A random bonus needs a weight for each reward,
    // and a negative amount is no reward.
    write("shipped/parameters.json", R"({"bonuses": {"bonusModels": [
    {"type": "DailyBonus", "parameters": {"rewardGroups": [
        {"rewards": [["gold=30"], ["life=infinite_until:900", "gold=1, golt=2"]]},
        {"rewards": [["gold=30"]]},
        {"rewards": [[], ["30 gold"]]}]}},
    {"type": "RandomDailyBonus", "parameters": {"rewardGroups": [{"rewards": [
        {"weight": 1, "reward": ["gold=30"]},
        {"reward": ["gold=-3"]}]}]}},
    {"type": "DailyBoons", "parameters": {}}]},
"gifts": {"rewards": ["add_moves_5",
    "gift_gold"]},
"exp": {"expToLvl": [10,
    0]}})");
    // The rewards of ranks aren't written in the file: the product's name comes from the position,
    // so the first entry of expToLvl asks for reward_exp_0. The second entry fails by its own
    // value, 0.
    expectErrors({
        "shipped/parameters.json:3: there is no resource golt, did you mean gold?",
        "shipped/parameters.json:4: this row has 1 days, the first one 2",
        "shipped/parameters.json:5: a day has no reward",
        "shipped/parameters.json:5: this is no reward: 30 gold",
        "shipped/parameters.json:8: a reward has no weight",
        "shipped/parameters.json:8: this is no reward: gold=-3",
        "shipped/parameters.json:9: there is no such bonus: DailyBoons",
        "shipped/parameters.json:11: there is no product gift_gold",
        "shipped/parameters.json:12: there is no product reward_exp_0",
        "shipped/parameters.json:13: a rank needs experience, not 0",
    });
}

TEST_F(NamesTest, constellationsThatCantBePlayedAreTold) {
    // stars holds how many levels each star takes: boot has two stars for 1 + 2 = 3 levels, ladle
    // two for 1 + 1 = 2.
    write("resources/NightSky.blueprint.yaml", R"(node: NightSky
parts: [{Sky: {constellations: [{id: boot, stars: [1, 2]}, {id: ladle, stars: [1, 1]}]}}]
)");
    // For boot 3, 19-20 are 3 levels and fit, but it has two stars, so no third one can carry a
    // middle reward. For ladle 5-7 are 3 levels where 2 are wanted. The range up to 99999 is
    // refused and then counts as 0 levels, hence its second error. With an active_level of 20,
    // level 20 may be used and 21 not.
    write("shipped/parameters.json", R"({"dark_mode": {"active_level": 20, "constellations": [
    {"id": "boot", "levels": "3, 19-20", "final_reward": "add_moves_5", "middle_rewards": [
        {"star_number": 3, "product_name": "add_moves_5"}]},
    {"id": "ladle", "levels": "5-7", "final_reward": "add_moves_6"},
    {"id": "ladle", "levels": "1-99999", "final_reward": "add_moves_5"}],
"new_constellations": [
    {"id": "ladle", "levels": "20, 21", "final_reward": "add_moves_5"}]}})");
    expectErrors({
        "shipped/parameters.json:3: boot has no star 3",
        "shipped/parameters.json:4: ladle has 3 levels, and stars for 2",
        "shipped/parameters.json:4: there is no product add_moves_6, did you mean add_moves_5?",
        "shipped/parameters.json:5: its levels are too many",
        "shipped/parameters.json:5: ladle has 0 levels, and stars for 2",
        "shipped/parameters.json:7: level 21 isn't won yet when the sky opens",
    });
}

TEST_F(NamesTest, whatIsWrongWithASpecialOfferIsTold) {
    // hammer sells 3 boostHammer for 90 gold, 30 each, so crate comes to 40 + 2 * 30 = 100 gold
    // besides its life, as much as pack. barrel has 90 and falls short.
    write("products/offers.products", "hammer: 3 boostHammer, for 90 gold\n"
                                      "pack: 100 gold, for $1.99\n"
                                      "crate: 40 gold, 2 boostHammer, life for 2 h, for $0.99\n"
                                      "barrel: 90 gold, for $0.99\n");
    write("resources/Popups/Offers/One.blueprint.yaml", "node: One\nparts: [VexelUIPopup]\n");
    for (auto* picture : {"crate", "buttons/crate", "barrel"})
        write("resources/offers/" + std::string(picture) + ".svg", "<svg width='2' height='2'/>");
    write("resources/days.texts.csv", "KEY,English\nday,A day\n");
    write("shipped/parameters.json", R"({"billing_products": ["pack", "crate"], "specialOffers": [
    {"name": "good", "popupName": "Offers/One", "durationSeconds": 60, "title": "day", "description": "day",
     "startDateTime": "2026-12-20 00:00:00",
     "endDateTime": "2027-01-01 00:00:00", "productNames": [{"product": "crate", "fullPriceProduct": "pack"}]},
    {"name": "bad", "popupName": "Offers/Two", "startDateTime": "2026-12-32 00:00:00", "type": "oneProdukt", "description": "dya",
     "productNames": [
        {"product": "barrel", "fullPriceProduct": "pack"},
        {"product": "crat", "fullPriceProduct": "pack"}]}
]})");
    expectErrors({
        "shipped/parameters.json:5: there is no popup Offers/Two",
        "shipped/parameters.json:5: the field durationSeconds is missing",
        "shipped/parameters.json:5: the field endDateTime is missing",
        "shipped/parameters.json:5: 2026-12-32 00:00:00 is no date like 2026-12-20 00:00:00",
        "shipped/parameters.json:5: the field title is missing",
        "shipped/parameters.json:5: there is no text dya, did you mean day?",
        "shipped/parameters.json:5: type is one of special, oneProduct, oneshot",
        "shipped/parameters.json:7: no store has barrel: it isn't among the billing_products",
        "shipped/parameters.json:7: barrel has no picture in resources/offers/buttons/",
        "shipped/parameters.json:7: barrel is worth 90 gold, and pack 100",
        "shipped/parameters.json:8: there is no product crat, did you mean crate?",
    });
    EXPECT_EQ(pack().find("json:2"), std::string::npos);
}

TEST_F(NamesTest, codeReadsEachKeyOfTheParameters) {
    // The path leads out of content into a src folder beside it. wind stands in a comment there,
    // so it doesn't count as read. The quote in single quotes must not open a string, or the keys
    // after it would be mistaken. least + suffix covers least followed by a known string, here
    // leastIsPurchaser.
    write("../src/Kite.cpp", R"(int from = data[event].getInt("levelShowFrom"); // not "wind"
    char quote = '"'; int least = data.getInt("least" + suffix), tail = data.getInt("tail");)");
    write("../src/Kite.h", "std::string suffix = \"IsPurchaser\", list = \"events\", name = \"name\";\n");
    // kites stands in no code, but the events list names it. gold and 31 under tail are no
    // mistakes either: one is a resource, the other a number.
    write("shipped/parameters.json", R"({"events": [{"name": "kites"}],
        "kites": {"levelShowFrm": 20, "levelShowFrom": 20, "leastIsPurchaser": 1, "tail": {"gold": 2, "31": 3}},
        "wind": 3})");
    write("shipped/karma.json", R"({"tial": 1})");
    EXPECT_EQ(pack(), "shipped/karma.json:1: no code reads tial, did you mean tail?\n"
                      "shipped/parameters.json:2: no code reads levelShowFrm, did you mean levelShowFrom?\n"
                      "shipped/parameters.json:3: no code reads wind");
}

TEST_F(NamesTest, aCommaThatIsMissingInAShippedTableIsTold) {
    // Both keys count as read here, so that the exact comparison sees just the missing commas.
    write("../src/Kite.h", R"("kites" "wind")");
    write("shipped/karma.json", "{\"kites\": 1\n\"wind\": 2}");
    // YAML takes 2 3 for one plain text, so the parser has nothing to object to and the value
    // itself has to be checked.
    write("shipped/parameters.json", "{\"kites\": [1,\n2 3]}");
    EXPECT_EQ(pack(), "shipped/karma.json:2: end of map flow not found\n"
                      "shipped/parameters.json:2: a comma is missing in 2 3");
}

TEST_F(NamesTest, rewardsInTheParametersAreProductsThatAreThere) {
    // Products are named under several keys here: product, p, billing_products and
    // isoObjectReward. gold is a resource but not a product. stages is empty, yet the product for
    // stage 0 is asked for, by a name made from its number.
    write("shipped/parameters.json", R"({
    "streak": {"productNames": [{"boost": "horn", "product": "add_moves_5"},
        {"boost": "horn", "product": "add_moves_6"}]},
    "cascade": {"settings": [{"lvl": 1, "p": "add_moves_5"},
        {"lvl": 2, "p": "cascade_2"}]},
    "billing_products": ["add_moves_5",
        "gold"],
    "battlePass": {"isoObjectReward": "add_moves_5",
        "stages": []}})");
    expectErrors({
        "shipped/parameters.json:3: there is no product add_moves_6, did you mean add_moves_5?",
        "shipped/parameters.json:5: there is no product cascade_2",
        "shipped/parameters.json:7: there is no product gold",
        "shipped/parameters.json:9: there is no product battle_pass_reward_stage_0",
    });
}

}
