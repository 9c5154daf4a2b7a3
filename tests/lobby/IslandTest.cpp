#include "tests/lobby/IslandTest.h"

#include "core/eventbus/GameEvents.h"
#include "core/ports/ILoadedBundles.h"
#include "core/registry/SceneManagerExtended.h"
#include "data/entities/Player.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/userdata/DelayedChanges.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/Events.h"
#include "dialogue/IQuestLog.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/database/StoryQuests.h"
#include "engine/assets/Assets.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/draw/IsoWorld.h"
#include "engine/ui/Canvas.h"
#include "goods/claims/PlayerWallet.h"
#include "lobby/camera/CameraController.h"
#include "lobby/fog/FogOfWarManager.h"
#include "lobby/life/StoryScenery.h"
#include "lobby/objects/CompositeIsoStaticObject.h"
#include "lobby/objects/IsoBuildingObjectFactory.h"
#include "lobby/objects/IsoSaveManager.h"
#include "lobby/objects/IsoSpots.h"
#include "lobby/objects/IsoStaticBuildBark.h"
#include "lobby/objects/IsoStaticBuildingObject.h"
#include "lobby/panels/LobbyIconPanel.h"
#include "lobby/select/BuildRushPopup.h"
#include "ui/popups/IPopupManager.h"

#include <gtest/gtest.h>

namespace game {

namespace {

struct TestQuests : IQuestLog {
    std::map<std::string, QuestState> states;
    QuestState getQuestState(const std::string& name) const override {
        return states.contains(name) ? states.at(name) : QuestState::Unassigned;
    }
    std::optional<int> sortingNum(const std::string&) const override { return 1; }
};

}

TEST_F(IslandTest, everythingStandsInItsFirstState) {
    EXPECT_EQ(field()->isoAlives().size(), 7u);
    for (auto& quest : StoryQuests::instance()->quests)
        for (auto& [name, state] : quest.changes()) {
            auto built = field()->getIsoFieldObjectByName(name).as<AbstractIsoStaticObject>();
            EXPECT_TRUE(built && built->indexOfState(state) > 0) << name;
        }
    for (auto& [name, object] : field()->objects()) {
        EXPECT_TRUE(object->model()) << name << " can't be saved";
        auto thing = object.as<AbstractIsoStaticObject>();
        EXPECT_TRUE(!thing || thing->currentStateInd() == 0) << name;
    }
    expectTilesAreRight();
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(IslandTest, whatEndsInTheLastFramesOfASceneNeedsNobody) {
    auto camera = S::di<CameraController>();
    for (auto name : {"fireplace", "table"}) field()->buildIsoStaticState(thing(name), "restored", 1, {});
    game->frames(3);
    camera->onMouseButtonDown.raise({});
    SceneManagerExtended::sceneLoadStarted.raise(); // from here on nobody is found
    camera->onDetouch.raise({});
    camera->onCameraPosChanged.raise(camera->viewBox());
    notify(QuestStateChanged());
    game->seconds(5);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(IslandTest, allStatesHaveTheirViews) {
    for (auto& [name, object] : field()->objects()) {
        auto thing = object.as<AbstractIsoStaticObject>();
        if (!thing) continue;
        for (StateOfISO& state : thing->stateList()) {
            state.load(object->node(), false);
            EXPECT_EQ(state.isInitialized(), state.isLoaded()) << name << " " << state.name;
            EXPECT_TRUE(state.previewPicture.empty() || Assets::load<Sprite>(state.previewPicture))
                << state.previewPicture;
        }
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(IslandTest, statesOutliveTheGame) {
    EXPECT_TRUE(field()->changeIsoStaticObjectState("bench", "restored"));
    EXPECT_TRUE(field()->changeIsoStaticObjectState("pier", "sea"));
    EXPECT_FALSE(field()->changeIsoStaticObjectState("pier", "gold"));
    EXPECT_FALSE(field()->changeIsoStaticObjectState("nobody", "gold"));
    expectTilesAreRight();
    game->frames(3);
    start();
    EXPECT_EQ(stateOf("bench"), "restored");
    EXPECT_EQ(stateOf("pier"), "sea");
    expectTilesAreRight();
}

TEST_F(IslandTest, aThingMayBeAheadOfItsStoryButNeverBehind) {
    EXPECT_TRUE(field()->changeIsoStaticObjectState("pier", "sea"));
    UDModifications done;
    for (auto quest : {"pier_plank", "hut_weeds"})
        done.push_back(UDModification::createUDModification<QuestModel>(
            quest, QuestModelUserData::stateFieldName, {.value = QuestModelUserData::ABANDONED_STATE_IND}));
    Player::data()->applyUDModifications(done);
    game->frames(3);
    start();
    EXPECT_EQ(stateOf("hut"), "cleared");
    EXPECT_EQ(stateOf("pier"), "sea");
}

TEST_F(IslandTest, oldAndDamagedDataCostsNoMoreThanItsThing) {
    store("fireplace", R"({"st": 1})");
    store("boat", R"({"stName": "golden"})");
    store("hut", "no JSON at all");
    store("table", R"({"stName": "restored", "stNameBought": ["ruined", "restored", "marble"]})");
    errors.clear();
    enter();
    EXPECT_EQ(stateOf("fireplace"), "restored");
    EXPECT_EQ(stored("fireplace"), R"('{"stName":"restored", "stNameBought":[ "restored" ]}')")
        << "now by name";
    EXPECT_EQ(stateOf("boat"), "ruined");
    EXPECT_EQ(stateOf("hut"), "ruined");
    EXPECT_EQ(stateOf("table"), "restored");
    EXPECT_EQ(errors.size(), 3u);
}

TEST_F(IslandTest, everyWayToAppearLeavesOneWholeLook) {
    auto hut = thing("hut"); // without time the building site is skipped
    for (int type = int(BuildType::None); type <= int(BuildType::CrossFadeWithBuildingObject); type++)
        for (const char* look : {"sea", "warm"}) {
            hut->stateList()[size_t(hut->indexOfState(look))].buildingType = BuildType(type);
            hut->stateList()[size_t(hut->indexOfState(look))].buildSeconds = 0;
            int started = 0;
            field()->buildIsoStaticState(hut, look, -1, [&](Ref<AbstractIsoStaticObject>) { started++; });
            game->seconds(3);
            EXPECT_EQ(started, 1);
            EXPECT_EQ(stateOf("hut"), look) << type;
            for (StateOfISO& state : hut->stateList())
                EXPECT_EQ(state.isLoaded(), state.name == look) << type;
            auto view = hut->currentState()->view;
            EXPECT_TRUE(view->node()->isActiveInTree());
            EXPECT_EQ(view->getColor().a, 1);
            EXPECT_LT(distance(view->node()->localPosition(), Vec3(0, 0.9f, 0)), 0.01f) << type;
            EXPECT_EQ(view->node()->localScale(), Vec3(1, 1, 1));
        }
}

// An animator lights the fire, a skeleton lets the tree grow, a hammer and dust belong to the table.
TEST_F(IslandTest, whatAppearsWithArtOfItsOwnIsThereInTheEnd) {
    for (const char* name : {"fireplace", "boot_tree", "table"}) {
        auto object = thing(name);
        size_t nodes = object->node()->children().size();
        field()->buildIsoStaticState(object, "restored", -1, {});
        game->seconds(0.4);
        start(); // in the middle of it
        object = thing(name);
        game->seconds(4);
        EXPECT_EQ(stateOf(name), "restored");
        EXPECT_TRUE(object->currentState()->view->node()->isActiveInTree()) << name;
        EXPECT_EQ(object->currentState()->view->getColor().a, 1) << name;
        EXPECT_LE(object->node()->children().size(), nodes + 1) << name << " has left something behind";
        EXPECT_FALSE(object->isBuilding());
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(IslandTest, anAnimatorMayPlayWhenAThingTakesOnAState) {
    auto flag = instantiate(Assets::load<SceneNode>("island/Site"))->get<Animator>();
    game->seconds(2);
    auto bench = thing("bench");
    StateOfISO& restored = bench->stateList()[size_t(bench->indexOfState("restored"))];
    restored.setStateAnimator = flag;
    restored.setStateStateName = "Appear";
    EXPECT_FALSE(flag->state(0).is("Appear"));
    field()->changeIsoStaticObjectState("bench", "restored");
    game->frames(4);
    EXPECT_TRUE(flag->state(0).is("Appear"));
}

TEST_F(IslandTest, aBuildingSiteMayLeaveTheOldLookBehindIt) {
    auto site = Assets::load<SceneNode>("island/sites/hut");
    auto alphaAt = [&](float oldStateAlpha) {
        site->get<IsoStaticBuildingObject>()->oldStateAlpha = oldStateAlpha;
        field()->changeIsoStaticObjectState("hut", "ruined");
        field()->buildIsoStaticState(thing("hut"), "sea", -1, {});
        game->seconds(1);
        auto view = thing("hut")->currentState()->view;
        return view->node()->isActive() ? view->getColor().a : 0;
    };
    EXPECT_EQ(alphaAt(0), 0);
    EXPECT_EQ(alphaAt(0.5f), 0.5f);
    enter();
    EXPECT_EQ(thing("hut")->currentState()->view->getColor().a, 0.5f) << "also after a new start";
    thing("hut")->rushBuilding();
    thing("hut")->node()->inChildren<IsoStaticBuildingObject>()->doComplete();
    game->seconds(1);
    EXPECT_EQ(thing("hut")->currentState()->view->getColor().a, 1);
}

TEST_F(IslandTest, aGroupChangesOneAfterTheOther) {
    auto lit = [&] {
        int count = 0;
        for (auto name : {"lantern_1", "lantern_2", "lantern_3", "lantern_4"})
            count += stateOf(name) == "restored";
        return count;
    };
    auto group = field()->getIsoFieldObjectByName("lanterns").as<AbstractIsoStaticObject>();
    EXPECT_TRUE(field()->buildIsoStaticState(group, "restored", -1, {}));
    game->seconds(0.5);
    EXPECT_EQ(lit(), 2);
    game->seconds(2);
    EXPECT_EQ(lit(), 4);
    expectTilesAreRight();
    start();
    EXPECT_EQ(lit(), 4);
    EXPECT_EQ(stateOf("lantern_4"), "restored");
}

TEST_F(IslandTest, aGroupMayHaveASiteOrASkeletonForAllOfIt) {
    auto group = field()->getIsoFieldObjectByName("lanterns").as<CompositeIsoStaticObject>();
    auto isLit = [&] { return stateOf("lantern_1") == "restored" && stateOf("lantern_4") == "restored"; };
    S::di<IsoBuildingObjectFactory>()->newBuildingObjects.push_back(
        {"lanterns", "island/sites/table", {}, {}});
    EXPECT_TRUE(field()->buildIsoStaticState(group, "restored", -1, {}));
    game->seconds(3);
    EXPECT_NE(stateOf("lantern_1"), "restored") << "the site still plays";
    group->node()->inChildren<IsoStaticBuildingObject>()->doComplete();
    game->seconds(1);
    EXPECT_TRUE(isLit());

    ASSERT_TRUE(field()->changeIsoStaticObjectState(group, 0));
    group->useOneShotAnimOnBuild = true;
    group->spineObjName = thing("boot_tree")->spineObjName;
    group->spineAnimationName = thing("boot_tree")->spineAnimationName;
    EXPECT_TRUE(field()->buildIsoStaticState(group, "restored", -1, {}));
    game->frames(3);
    EXPECT_TRUE(thing("lantern_2")->isHidden());
    game->seconds(6);
    EXPECT_FALSE(thing("lantern_2")->isHidden());
    EXPECT_TRUE(isLit());
    EXPECT_EQ(errors, std::vector<std::string>());
}

// Begun by a clock that was a year ahead. It doesn't begin anew at each start.
TEST_F(IslandTest, aBuildEndsThoughTheClockIsSetBack) {
    constexpr int year = 365 * 24 * 3600, takes = 60;
    field()->buildIsoStaticState(thing("hut"), "sea", -1, {});
    game->seconds(2);
    for (int later : {0, 40}) {
        clock = later - year;
        start();
        ASSERT_TRUE(thing("hut")->buildingObject());
        EXPECT_NEAR(thing("hut")->buildingObject()->secondsLeft(), takes - later, 10);
    }
}

TEST_F(IslandTest, aBuildGoesOnWhileTheGameIsClosed) {
    auto build = [&] { return thing("hut")->buildingObject(); };
    EXPECT_TRUE(field()->buildIsoStaticState(thing("hut"), "sea", -1, {}));
    game->seconds(30);
    ASSERT_TRUE(build());
    EXPECT_NEAR(build()->secondsLeft(), 30, 2);
    EXPECT_EQ(stateOf("hut"), "ruined");

    std::string data = stored("hut");
    double left = build()->secondsLeft();
    Scenes::load("Showcase");
    game->seconds(10);
    enter();
    EXPECT_EQ(stored("hut"), data) << "leaving finishes nothing";
    ASSERT_TRUE(build());
    EXPECT_NEAR(build()->secondsLeft(), left - 10, 2);
    game->seconds(30);
    EXPECT_FALSE(build()->canBeRushed());
    EXPECT_EQ(stateOf("hut"), "ruined") << "until the player has seen it";

    Input::simulate().tap(thing("hut")->node()->inChildren<IsoStaticBuildBark>()->completeIcon);
    game->seconds(1);
    EXPECT_EQ(stateOf("hut"), "sea");
    EXPECT_FALSE(build());
    enter();
    EXPECT_EQ(stateOf("hut"), "sea");
}

TEST_F(IslandTest, aClockThatIsSetBackProlongsNoBuild) {
    field()->buildIsoStaticState(thing("hut"), "sea", -1, {});
    game->seconds(10);
    DateTimeProvider::setUtcNow(DateTimeProvider::utcNow() - std::chrono::minutes(10));
    game->seconds(62);
    EXPECT_EQ(thing("hut")->buildingObject()->secondsLeft(), 0);
}

// Most of these things lie under fogs for a new player. They take their places one after the other when a visit begins.
TEST_F(IslandTest, theSignOfABuildTakesTapsInEachVisit) {
    std::vector<std::string> things{"hut", "pier", "garden", "tower", "fountain", "bar", "boat"};
    for (auto& name : things) ASSERT_TRUE(field()->buildIsoStaticState(thing(name), "warm", -1, {})) << name;
    for (bool isFirstVisit : {true, false}) {
        if (!isFirstVisit) enter();
        for (auto& name : things) {
            S::di<CameraController>()->tryFocusOnObjectSmooth(thing(name)->focusTransform());
            game->seconds(2);
            Input::simulate().tap(thing(name)->node()->inChildren<IsoStaticBuildBark>()->progress);
            game->seconds(1);
            auto popup = D::i<IPopupManager>()->activePopup();
            EXPECT_TRUE(popup.as<BuildRushPopup>()) << name << (isFirstVisit ? "" : ", in the next visit");
            if (popup) popup->closePopup();
            game->seconds(1);
        }
    }
}

TEST_F(IslandTest, theSignOfABuildStandsRightBesideTheIcons) {
    constexpr float half = 0.95f; // of the sign
    ASSERT_TRUE(field()->buildIsoStaticState(thing("hut"), "warm", -1, {}));
    auto sign = thing("hut")->node()->inChildren<IsoStaticBuildBark>();
    auto island = S::di<CameraController>();
    for (Vec2 window : {Vec2(1600, 720), Vec2(960, 720)}) { // a phone and a tablet
        Screen::resize(window, {{}, window}, 96);
        island->tryFocusOnObjectSmooth(thing("hut")->focusTransform(), {.offset = Vec2(80, 0)});
        game->seconds(3);
        float edge = 0; // of the icons on the left
        for (auto& icons : Scenes::findAll<LobbyIconPanel>()) {
            auto column = icons->node()->get<UiRect>();
            Vec3 right = column->node()->toWorld(column->rect().max());
            float x = column->node()->inParents<Canvas>()->shownBy()->worldToScreen(right).x;
            if (x < window.x / 2) edge = x;
        }
        Vec3 left = sign->node()->position() - Vec3(half, 0, 0);
        EXPECT_NEAR(island->playerCamera()->worldToScreen(left).x, edge, 1) << window.x;
    }
}

TEST_F(IslandTest, whoSitsDownAtTheFireGoesRoundIt) {
    auto fire = thing("fireplace");
    auto captain = field()->getIsoFieldObjectByName("captain").as<IsoAlive>();
    auto seats = fire->node()->get<IsoSpots>()->seats;
    ASSERT_FALSE(seats.empty());
    for (auto seat : seats) {
        seat.place = seat.place + fire->isoPosition();
        auto before = IsoSpots::beforeSeat(seat, *captain);
        ASSERT_TRUE(before);
        Vec2 way = before->place - fire->isoPosition();
        EXPECT_TRUE(way.x >= 1 || way.y >= 1) << "not between the flames and the viewer";
    }
}

TEST_F(IslandTest, aBuildCanBeHurriedForGold) {
    int price = 0;
    auto hurry = [&] {
        field()->showRushPopup("pier");
        game->seconds(1);
        auto popup = D::i<IPopupManager>()->activePopup().as<BuildRushPopup>();
        ASSERT_TRUE(popup);
        price = popup->currentCost();
        popup->onRushButtonClicked();
        popup->onRushButtonClicked();
        game->seconds(1);
    };
    field()->buildIsoStaticState(thing("pier"), "warm", -1, {});
    D::i<BaseResourcesController>()->setResourceValue("gold", 5);
    hurry();
    EXPECT_EQ(gold(), 5);
    EXPECT_TRUE(thing("pier")->canBeRushed());
    EXPECT_TRUE(D::i<IPopupManager>()->activePopup()) << "the offer stays";
    D::i<IPopupManager>()->closePopup(D::i<IPopupManager>()->activePopup());
    game->seconds(1);

    D::i<BaseResourcesController>()->setResourceValue("gold", 100);
    hurry();
    EXPECT_EQ(price, 20) << "two minutes are left at most";
    EXPECT_EQ(gold(), 80);
    EXPECT_FALSE(thing("pier")->canBeRushed());
    game->seconds(2);
    EXPECT_EQ(thing("pier")->currentState()->name, "warm") << "what was paid for opens by itself";
    enter();
    EXPECT_EQ(thing("pier")->currentState()->name, "warm");
}

// What the player has moved may stand where a newer game has built something, or on the only way to the second island.
TEST_F(IslandTest, movedThingsMakeWayOnce) {
    struct {
        const char* name;
        Vec2 place;
    } moved[] = {{"bench", {1, 15}}, {"barrel", {11, 4}}, {"flower_pot", {16, 9}}, {"boot_shelf", {17, 8}}};
    for (auto& [name, place] : moved)
        store(name, R"({"stName": "restored", "pX": ")" + Text::toText(int(place.x)) + R"(", "pY": ")" +
                        Text::toText(int(place.y)) + "\"}");
    auto places = [&] {
        std::vector<Vec3> all;
        for (auto& one : moved) all.push_back(thing(one.name)->isoObject()->position());
        return all;
    };
    enter();
    auto now = places();
    for (size_t i = 0; i < now.size(); i++) {
        EXPECT_LE(distance(now[i].xy(), moved[i].place), 3) << moved[i].name;
        EXPECT_NE(now[i].xy(), moved[i].place) << moved[i].name;
        auto stored = thing(moved[i].name)->model()->isoUserData()->coordinates();
        EXPECT_TRUE(stored && stored->xy() == now[i].xy()) << moved[i].name << " is saved there";
    }
    expectTilesAreRight();
    field()->changeIsoStaticObjectState("bridge", "sandbank");
    auto captain = field()->getIsoFieldObjectByName("captain").as<IsoAlive>();
    EXPECT_EQ(field()->routeBuilder().buildRoute(*captain->isoObject(), {10, 10}, TileLight{24, 9}).back(),
              (TileLight{24, 9}));
    start();
    EXPECT_EQ(places(), now);
}

TEST_F(IslandTest, nobodyStandsOnABridgeThatIsBuilt) {
    auto captain = field()->getIsoFieldObjectByName("captain").as<IsoAlive>();
    auto route = [&] {
        return field()->routeBuilder().buildRoute(*captain->isoObject(), {16, 9}, TileLight{24, 9});
    };
    EXPECT_LT(route().back().x, 18) << "the sea is there";
    field()->changeIsoStaticObjectState("bridge", "sandbank");
    EXPECT_EQ(route().back().x, 24);
    captain->enableCharacter(20, 9, 45, {});
    field()->buildIsoStaticState(thing("bridge"), "sea", -1, {});
    game->seconds(1);
    EXPECT_TRUE(field()->tiles().isFree(captain->getTile()));
    EXPECT_LT(route().back().x, 18);
    field()->rushBuilding("bridge");
    game->seconds(2);
    EXPECT_EQ(stateOf("bridge"), "sea");
    EXPECT_EQ(route().back().x, 24);
}

TEST_F(IslandTest, fogsOpenWithTheStory) {
    auto quests = std::make_shared<TestQuests>();
    ComponentProvider::registerComponent<IQuestLog>(quests);
    S::di<FogOfWarManager>()->checkQuestDependableFogs();
    const std::string hardly = "fog_office fog_berth fog_house "; // the second island
    auto shown = [] {
        std::string names;
        for (auto& fog : Scenes::findAll<QuestDependantFogOfWar>()) names += fog->node()->name + " ";
        return names;
    };
    EXPECT_EQ(shown(), "fog_garden fog_cove fog_cape " + hardly + "mist_1 ");
    auto fogs = S::di<FogOfWarManager>();
    fogs->disableFogByName("fog_garden", 1);
    game->seconds(0.5);
    quests->states["pier_done"] = QuestState::FinalState;
    fogs->checkQuestDependableFogs();
    EXPECT_EQ(shown(), "fog_garden fog_cove fog_cape " + hardly + "mist_1 mist_2 ") << "they drift off";
    game->seconds(3);
    EXPECT_EQ(shown(), "fog_cove fog_cape " + hardly + "mist_2 ");
    quests->states.clear();
    fogs->checkQuestDependableFogs();
    game->seconds(3);
    EXPECT_EQ(shown(), "fog_cove fog_cape " + hardly) << "what has drifted off doesn't come back";
}

TEST_F(IslandTest, nobodyIsSentIntoAFog) {
    auto quests = std::make_shared<TestQuests>();
    quests->states["sandbank"] = quests->states["board"] = QuestState::Abandoned;
    ComponentProvider::registerComponent<IQuestLog>(quests);
    S::di<FogOfWarManager>()->checkQuestDependableFogs();
    game->seconds(3);
    constexpr float lowerEdge = 12.6f; // of the cloud behind the piano, in the world
    auto captain = field()->getIsoFieldObjectByName("captain").as<IsoAlive>();
    std::vector<Vec2> places;
    for (int i = 0; i < 6; i++)
        places.push_back(IsoSpots::freeSpotBeside(*thing("piano"), *captain, places)->place);
    places.push_back(IsoSpots::freeSpotAt(*thing("piano"), *captain)->place);
    for (Vec2 place : places) {
        Vec2 feet = Scenes::find<IsoWorld>()->toScreen(Vec3(place + Vec2(0.5f, 0.5f), 0));
        EXPECT_LT(feet.y + 0.6f, lowerEdge) << place.x << " " << place.y;
    }
}

TEST_F(IslandTest, nobodyStandsOnAnothersHead) {
    game->seconds(1);
    for (const char* place : {"pier", "hut", "table", "tower", "crane"}) {
        for (const char* name : {"captain", "ilka", "panda", "nora", "mum"}) {
            auto person = field()->getIsoFieldObjectByName(name).as<IsoAlive>();
            auto spot = IsoSpots::freeSpotAt(*thing(place), *person);
            TileLight tile = FieldTiles::tileAt(spot->place);
            person->enableCharacter(tile.x, tile.y, spot->looks, {});
            bool isInLine = person->isTakenByAnother({tile.x + 1, tile.y + 1}) ||
                            person->isTakenByAnother({tile.x - 1, tile.y - 1});
            EXPECT_FALSE(isInLine) << name << " at " << place << ": " << tile.x << " " << tile.y;
        }
    }
}

TEST_F(IslandTest, nobodyWorksBehindTheHouseNextToTheSite) {
    auto quests = std::make_shared<TestQuests>();
    for (const char* quest : {"sandbank", "board", "telescope"})
        quests->states[quest] = QuestState::Abandoned;
    ComponentProvider::registerComponent<IQuestLog>(quests);
    S::di<FogOfWarManager>()->checkQuestDependableFogs();
    field()->changeIsoStaticObjectState("office", "sea");
    game->seconds(3);
    auto person = [&](const char* name) { return field()->getIsoFieldObjectByName(name).as<IsoAlive>(); };
    auto& stands = thing("office")->node()->get<IsoSpots>()->stands;
    const char* talking[] = {"panda", "nora", "ilka"};
    for (size_t i = 0; i < std::size(talking); i++) {
        TileLight tile = FieldTiles::tileAt(thing("office")->isoPosition() + stands.at(i).place);
        person(talking[i])->enableCharacter(tile.x, tile.y, stands[i].looks, {});
    }
    game->seconds(1);
    Vec2 office = IsoSpots::middleOf(*thing("office"));
    std::vector<Vec2> places;
    for (const char* name : {"ilka", "panda", "nora"}) {
        Vec2 place = IsoSpots::freeSpotBeside(*thing("ladder"), *person(name), places)->place;
        EXPECT_LT(place.x + place.y, office.x + office.y) << name << " " << place.x << " " << place.y;
        places.push_back(place);
    }
}

TEST_F(IslandTest, shipsLieAtAnchorUntilTheStoryNeedsThemElsewhere) {
    auto quests = std::make_shared<TestQuests>();
    ComponentProvider::registerComponent<IQuestLog>(quests);
    auto seen = [&](const std::string& quest, QuestState state) {
        quests->states[quest] = state;
        notify(QuestStateChanged{.questName = quest, .questState = state});
        std::string names;
        for (auto& scenery : Scenes::findAll<StoryScenery>())
            if (scenery->node()->children()[0]->isActiveInTree()) names += scenery->node()->name + " ";
        return names;
    };
    EXPECT_EQ(seen("flags", QuestState::Active), "") << "they are about to come";
    EXPECT_EQ(seen("flags", QuestState::CanBeDone), "Admiral Roads ");
    EXPECT_EQ(seen("sandbank", QuestState::BuildingInProcess), "Roads ") << "she stands on the sand";
    EXPECT_EQ(seen("bridge", QuestState::CanBeDone), "Admiral Roads ");
    EXPECT_EQ(seen("berth", QuestState::Active), "Admiral Esmeralda Queue ");
    EXPECT_EQ(seen("berth", QuestState::FinalState), "Esmeralda Queue ");
    EXPECT_EQ(seen("piano", QuestState::FinalState), "Queue ");
    EXPECT_EQ(seen("lists", QuestState::Abandoned), "");
}

TEST_F(IslandTest, aFogWaitsForTheBundleBelowIt) {
    struct Bundles : ILoadedBundles {
        Ref<Bundle> open;
        Ref<Bundle> getLoadedBundle(const std::string&) const override { return open; }
        bool existsCurrentOrIncludedBundle(const std::string&) override { return true; }
        void loadBundle(const std::string&) override { bundleLoaded.raise(open = Assets::builtIn()); }
        Ref<Object> loadAssetFromBundle(const PathAndBundleNamePair&, const Type&, bool) override {
            return {};
        }
        Steplet loadAssetFromBundleAsync(PathAndBundleNamePair, const Type&) override { co_return; }
    };
    auto bundles = std::make_shared<Bundles>();
    ComponentProvider::registerComponent<ILoadedBundles>(bundles);
    auto fogs = SceneNode::create("Fogs")->add<FogOfWarManager>();
    auto fog = SceneNode::create("Cave")->add<BundleDependantFogOfWar>();
    fogs->bundleDependant = {fog};
    fogs->init();
    game->frames(2);
    ASSERT_TRUE(fog);
    EXPECT_TRUE(fog->node()->isActiveInTree());
    bundles->loadBundle("cave");
    game->frames(2);
    EXPECT_FALSE(fog);
}

TEST_F(IslandTest, aLookCanBeTriedAndLeft) {
    field()->changeIsoStaticObjectState("hut", "warm");
    auto hut = thing("hut");
    std::string before = stored("hut");
    hut->startCustomize();
    for (const char* look : {"sea", "jungle", "sea"}) {
        hut->showPreview(look);
        game->seconds(1);
        EXPECT_EQ(hut->previewState()->name, look);
    }
    hut->stopCustomize();
    game->seconds(1);
    EXPECT_EQ(stateOf("hut"), "warm");
    EXPECT_TRUE(hut->currentState()->view->node()->isActiveInTree());
    EXPECT_FALSE(hut->isUnloadingLocked());
    EXPECT_EQ(stored("hut"), before);
}

TEST_F(IslandTest, goldIsPaidTogetherWithWhatItBuys) {
    D::i<BaseResourcesController>()->setResourceValue("gold", 100);
    auto look = [&](const std::string& name) {
        ProductModel product(0, name);
        product.inGameCurrencyModifications = {
            UDModification::createUDModification<ResourceModel>("gold", "count", {.delta = -60})};
        product.setModifications(thing(name)->getStateModifications("restored", false));
        return product;
    };
    auto saves = S::di<IsoSaveManager>();
    {
        Lock lock = D::i<DelayedChanges>()->lock();
        EXPECT_TRUE(saves->requestPurchase(look("bench")));
        EXPECT_FALSE(saves->requestPurchase(look("table")));
        EXPECT_EQ(balance(), 40);
        EXPECT_EQ(gold(), 100);
        EXPECT_EQ(stored("bench").find("restored"), std::string::npos);
    }
    EXPECT_EQ(gold(), 40);
    EXPECT_NE(stored("bench").find("restored"), std::string::npos);
    EXPECT_FALSE(saves->requestPurchase(look("table")));
    EXPECT_EQ(gold(), 40);
}

// Killed in the middle, it hasn't been; neither when it was broken off. At its end all is there at once.
TEST_F(IslandTest, aConversationIsWrittenAsAWhole) {
    auto talk = [] {
        EXPECT_TRUE(PlayerWallet::pay("gold", 60));
        EXPECT_FALSE(PlayerWallet::pay("gold", 60));
        PlayerWallet::add("gold", 10);
        DialogueLua::setVariable("doll", "bought");
        D::i<PersistentPrefsManager>()->set("lastTalk", "dear_nora");
        field()->changeIsoStaticObjectState("bench", "restored");
    };
    auto expect = [&](int amount, const std::string& doll, const std::string& bench) {
        EXPECT_EQ(gold(), amount);
        EXPECT_EQ(DialogueLua::getVariable("doll"), doll);
        EXPECT_EQ(D::i<PersistentPrefsManager>()->get("lastTalk"), doll == "bought" ? "dear_nora" : "");
        EXPECT_EQ(stateOf("bench"), bench);
    };
    D::i<BaseResourcesController>()->setResourceValue("gold", 100);
    DialogueLua::setVariable("doll", "promised");
    Lock conversation = D::i<DelayedChanges>()->lock(); // in the same frame
    talk();
    EXPECT_EQ(balance(), 50);
    EXPECT_TRUE(Lua::isTrue("Variable.doll == 'bought'"));
    game->seconds(1);
    std::string killed = folder + "-killed";
    std::filesystem::copy(folder, killed, std::filesystem::copy_options::recursive);
    D::i<DelayedChanges>()->cancel();
    conversation.release();
    game->seconds(1);
    EXPECT_EQ(DialogueLua::getVariable("doll"), "promised");
    EXPECT_EQ(gold(), 100);

    game.reset();
    std::filesystem::remove_all(folder);
    std::filesystem::rename(killed, folder);
    start();
    expect(100, "promised", "ruined");

    conversation = D::i<DelayedChanges>()->lock();
    talk();
    conversation.release();
    expect(50, "bought", "restored");
    game->frames(5);
    start();
    expect(50, "bought", "restored");
}

TEST_F(IslandTest, aTapReachesTheThingUnderTheFinger) {
    auto tapped = [&](const std::string& name) {
        auto iso = thing(name)->isoObject();
        Vec2 middle = S::di<IsoWorld>()->toScreen(iso->position() + iso->size / 2);
        Input::simulate().tap(Camera::main()->worldToScreen(middle).xy());
        game->frames(4);
        auto view = thing(name)->currentState()->view;
        return view && view->node()->localScale() != Vec3(1, 1, 1);
    };
    EXPECT_TRUE(tapped("fountain"));
    EXPECT_TRUE(tapped("hut"));
    EXPECT_FALSE(tapped("letter_box")) << "isn't there yet";
}

}
