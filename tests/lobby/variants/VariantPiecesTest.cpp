/*
 * Tests four small pieces of the lobby on their own: the choice of a ship's picture, the treasures
 * of the episodes, the choice of the language and a switch that takes other nodes along. The first
 * two need the loaded content and go through the Preloader scene; the others do with a few nodes
 * made by hand. As the fixture holds the game, each test starts with a new one.
 */
#include "data/products/ProductModel.h"
#include "data/resources/BaseResourcesController.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"
#include "engine/scene/Scenes.h"
#include "lobby/spare/CollectibleMapper.h"
#include "lobby/spare/EpisodeResourceProvider.h"
#include "lobby/spare/SceneNodeSwitcher.h"
#include "lobby/spare/UIShipSpriteSelector.h"
#include "lobby/variants/LocalizationSelector.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"

namespace game {

class VariantPiecesTest : public testing::Test {
protected:
    TestGame game{TestGame::withContent()};

    // Talk is broken off at the end, so that no conversation runs on into the test.
    void load() {
        Scenes::load("Preloader");
        game.seconds(1.5);
        breakOffTalk();
    }
};

TEST_F(VariantPiecesTest, aShipShowsTheLivesOrHowLongTheyAreUnlimited) {
    load();
    auto node = SceneNode::create("ship");
    // The node stays inactive until its components and the product list are complete, so the
    // selector is never active without its products.
    node->setActive(false);
    node->add<Image>();
    auto ship = node->add<UIShipSpriteSelector>();
    ship->products = {"life_unlim_24h"};
    node->setActive(true);
    auto resources = D::i<BaseResourcesController>();
    // The name follows the number of lives, but no lives at all still give the picture for one.
    for (auto [lives, name] : {std::pair{3, "ship_lim_3"}, {0, "ship_lim_1"}, {5, "ship_lim_5"}}) {
        resources->setResourceValue("life", lives);
        EXPECT_EQ(ship->wantedName(), name);
    }
    // Read as seconds, 1800 are half an hour and 90000 are 25 hours, which is more than the 24 in
    // the product's name. So the first picture becomes the second.
    resources->applyModifications(
        resources->getResourceUserData("life")->createModificationInfiniteFor(1800));
    EXPECT_EQ(ship->wantedName(), "ship_unlim_1");
    resources->applyModifications(
        resources->getResourceUserData("life")->createModificationInfiniteFor(90000));
    EXPECT_EQ(ship->wantedName(), "ship_unlim_2");
}

TEST_F(VariantPiecesTest, eachEpisodeHasItsTreasureAndNoOther) {
    load();
    auto levels = RuxaLevelManager::instance();
    auto& episodes = levels->getSeasonEpisodes(levels->mainSeason());
    auto last = CollectibleMapper::getCollectibleByEpizodeName(episodes.back()->name());
    // Treasures count from 0, so the last of ten episodes would have treasure9.
    EXPECT_EQ(last.texturePath, "CollectionItems/treasure" + std::to_string(episodes.size() - 1));
    EXPECT_TRUE(CollectibleMapper::getCollectibleByEpizodeNumber(0));
    // The numbers just outside the range give an empty result, whereas an unknown name throws.
    for (int number : {-1, int(episodes.size())})
        EXPECT_FALSE(CollectibleMapper::getCollectibleByEpizodeNumber(number));
    EXPECT_THROW(CollectibleMapper::getCollectibleByEpizodeName("atlantis"), Error);
    // Names count from 1 and numbers from 0.
    EXPECT_EQ((CollectibleModel{"", "episode3", ""}.epizodeNumber()), 2);
}

TEST_F(VariantPiecesTest, theLanguageIsTheChosenOneOrTheDefault) {
    struct Case {
        int stored;
        const char* language;
    };
    // 99 stands for no language here and leads to the default.
    for (auto [stored, language] : {Case{int(Language::Russian), "Russian"}, {99, "English"}}) {
        // Must be stored before the selector is added, because the language is checked right after
        // that, without a frame between.
        Prefs::setInt(LocalizationSelector::prefsKey, stored);
        SceneNode::create("selector")->add<LocalizationSelector>();
        EXPECT_EQ(Localization::language(), language);
    }
}

TEST_F(VariantPiecesTest, aSwitcherTakesOthersWithIt) {
    auto other = SceneNode::create("other"), node = SceneNode::create("switcher");
    node->setActive(false);
    // The empty entry must be passed over without harm.
    node->add<SceneNodeSwitcher>()->targetObjects = {other, nullptr};
    // Switched off by hand, so that only the switcher can have turned it on again.
    other->setActive(false);
    node->setActive(true);
    EXPECT_TRUE(other->isActive());
    node->setActive(false);
    EXPECT_FALSE(other->isActive());
}

}
