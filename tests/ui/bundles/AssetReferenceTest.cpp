/*
 * Loads assets through references made of a path and a bundle name and checks what they give back:
 * one loading shared by copies, pictures as sprite or texture, and bundle objects placed in a
 * scene. The tests run on a game with content, and loading takes frames, so they let some pass
 * before they look.
 */
#include "engine/assets/Assets.h"
#include "engine/assets/AudioClip.h"
#include "tests/support/Bundles.h"
#include "tests/support/TestGame.h"
#include "ui/bundles/AssetsStorage.h"
#include "ui/bundles/ImageAssetReference.h"
#include "ui/spare/ObjectFromAssetBundle.h"
#include "ui/spare/SceneNodeFromAssetBundle.h"

namespace game {

namespace {

PathAndBundleNamePair linkTo(const std::string& path) { return {"", path, "resources"}; }

class AssetReferenceTest : public testing::Test {
protected:
    // The game is a member and thus exists before the bundles are started.
    AssetReferenceTest() { startBundles(); }

    TestGame game{TestGame::withContent()};
};

}

TEST_F(AssetReferenceTest, oneLoadingServesAllWhoWaitAlsoWhenTheReferenceIsGone) {
    int told = 0;
    Ref<Object> seen;
    auto reference = std::make_unique<AssetReference>(linkTo("sounds/star"));
    // The copy shares the loading: two requests make one message, and the copy still gets the
    // asset after the original is gone.
    AssetReference copy = *reference;
    reference->assetLoaded().add({[&](AssetReference loaded) {
        ++told;
        seen = loaded.asset();
    }});
    reference->loadAssetAsync();
    copy.loadAssetAsync();
    EXPECT_FALSE(reference->asset()) << "it is on its way";
    reference.reset();
    game.frames(5);
    EXPECT_EQ(told, 1);
    EXPECT_TRUE(seen && copy.asset<AudioClip>() == seen);
    EXPECT_FALSE(AssetReference(linkTo("sounds/none")).asset());
}

TEST_F(AssetReferenceTest, aPictureIsASpriteAndATexture) {
    ImageAssetReference coin(linkTo("ui/star"));
    EXPECT_TRUE(coin.sprite());
    EXPECT_TRUE(coin.asset<Texture>());
    EXPECT_TRUE(coin.sprite()) << "also of a texture";
    EXPECT_FALSE(ImageAssetReference(linkTo("sounds/star")).sprite());

    // The storage pairs assets with names by their place and makes no sprite of a texture, unlike
    // the reference above.
    RealSpritesStorage strict;
    strict.assets = {coin.asset<Texture>(), Assets::load<Sprite>("ui/star")};
    strict.assetNames = {"texture", "sprite"};
    EXPECT_FALSE(strict.sprite("texture"));
    EXPECT_TRUE(strict.sprite("sprite"));
    // Three names for two assets: with lists of unequal length even a name that was found before
    // gives nothing.
    strict.assetNames.push_back("one too many");
    EXPECT_FALSE(strict.item("sprite"));
}

TEST_F(AssetReferenceTest, objectsOfBundlesComeOnceAndTakeTheirPlace) {
    auto shop = SceneNode::create("shop");
    auto button = shop->add<SceneNodeFromAssetBundle>();
    button->path = linkTo("Widgets/CloseButton");
    button->loadAtStartAsync = true;
    auto placeholder = SceneNode::create("placeholder", shop)->add<ObjectFromAssetBundle>();
    placeholder->bundleName = "resources";
    placeholder->objectPath = "Widgets/Ribbon";
    int told = 0;
    placeholder->onObjectLoadedAndApplied.add({[&](auto) { ++told; }});
    game.frames(10);
    // The frames before have loaded it already, so this must not add another object: the two
    // children are the button's object and the ribbon in place of the placeholder.
    button->load();
    EXPECT_EQ(told, 1);
    EXPECT_FALSE(placeholder);
    EXPECT_EQ(shop->childCount(), 2);
    EXPECT_TRUE(button->spawnedObject());
}

}
