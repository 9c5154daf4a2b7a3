/*
 * Packs a tiny project, starts a game on it and follows bundles as they are opened, replaced and
 * closed. The tests talk to the one manager instance and look at contents through read(), which
 * opens a bundle where needed. A fetched bundle is imitated by download(), which only puts the
 * file in place; the manager has to find it there.
 */
#include "app/bundles/CommonAssetBundleManager.h"
#include "app/bundles/AssetBundleChooser.h"
#include "app/bundles/BundlesSources.h"
#include "app/bundles/spare/AssetBundleKeeper.h"
#include "engine/assets/FileAsset.h"
#include "engine/device/Device.h"
#include "tests/support/PackedContent.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

// A shelf that needs its books, a scene, and signs that ship in one quality and come later in the other.
class CommonAssetBundleManagerTest : public testing::Test {
protected:
    PackedContent content{
        {"project.yaml", "scenes: [Yard]\nlater: [{bundleName: signs.md}]\n"},
        {"bundles/books/tale.txt", "Once upon a time"},
        {"bundles/shelf/shelf.asset.yaml",
         "asset: AssetsStorage\nassets: [books:tale]\nassetNames: [tale]\n"},
        {"bundles/signs.hd/exit_hd.txt", "EXIT in fine letters"},
        {"bundles/signs.md/exit_md.txt", "EXIT"},
        {"bundles/yard/Yard.scene.yaml", "scene: Yard\nnodes: [{node: Yard}]\n"},
    };
    // Packing happens while the fixture is built, so the content has to be declared above the
    // game, and the manager is asked for once the game exists.
    TestGame game{content.pack()};
    Ref<CommonAssetBundleManager> bundles = CommonAssetBundleManager::instance();

    std::string read(const std::string& bundle, const std::string& path) {
        auto file = bundles->loadAssetFromBundle<FileAsset>({"", path, bundle});
        return file ? file->text() : "nothing";
    }
    // As if it had been fetched.
    std::filesystem::path download(const std::string& name) {
        // A bundle has one name on the server and another on the device, so the copy is renamed.
        // The folder is made first, because copying doesn't create it.
        auto& descr = BundlesSources::instance()->descr(name);
        auto folder = AssetBundleLocalStorage::persistentBundleFolder();
        std::filesystem::create_directories(folder);
        std::filesystem::copy(content.packed / "online" / descr.serverUrlPath, folder / descr.fullName());
        return folder / descr.fullName();
    }
};

}

TEST_F(CommonAssetBundleManagerTest, aBundleOpensAfterThoseThatItNeeds) {
    // With false the call merely looks for an opened bundle and loads nothing; with true it opens
    // the shelf, and the books before it.
    EXPECT_FALSE(bundles->getBundle("shelf", false));
    auto shelf = bundles->getBundle("shelf", true);
    ASSERT_TRUE(shelf && bundles->isBundleLoaded("books"));
    EXPECT_EQ(read("books", "tale"), "Once upon a time");

    // Closes what the lines above have opened, so that the requests below begin from nothing.
    bundles->unloadUnusedBundles();
    std::vector<std::string> told;
    bundles->bundleLoaded.add(
        {[&](const Ref<Bundle>& bundle) { told.push_back(bundle ? bundle->name() : "nothing"); }});
    // Two requests for the shelf tell of the shelf twice and of its books twice; the unknown attic
    // is told once as null. The list is sorted because the order of arrival isn't promised here.
    bundles->loadBundle("shelf");
    bundles->loadBundle("shelf");
    bundles->loadBundle("attic");
    game.frames(10);
    std::ranges::sort(told);
    EXPECT_EQ(told, (std::vector<std::string>{"books", "books", "nothing", "shelf", "shelf"}));
    EXPECT_EQ(read("attic", "box"), "nothing");
}

TEST_F(CommonAssetBundleManagerTest, theQualityThatIsThereServesUntilTheRightOneHasCome) {
    bundles->setActiveVariant("md");
    // The md bundle is still to come, so the shipped hd one answers for it, even when the asset is
    // asked for by its md name.
    EXPECT_TRUE(bundles->existsCurrentOrIncludedBundle("signs.md"));
    EXPECT_FALSE(bundles->existsDownloadedBundle("signs.md"));
    EXPECT_EQ(read("signs.md", "exit_md"), "EXIT in fine letters");

    download("signs.md");
    // The fetched file isn't used at once: the swap waits in a queue until the level load below
    // carries it out. After that even a request by the hd name gets the md text.
    bundles->addSwapOperation("signs.md");
    std::string swapped;
    bundles->bundleSwapped.add({[&](const std::string& name) { swapped = name; }});
    bundles->startSteplet(bundles->loadLevelAsync("yard", "Yard"));
    game.frames(10);
    EXPECT_EQ(Scenes::activeName(), "Yard");
    EXPECT_EQ(read("signs.hd", "exit_hd"), "EXIT");
}

TEST_F(CommonAssetBundleManagerTest, aChangeOfSceneClosesWhatNobodyKeeps) {
    auto keeper = SceneNode::create("keeper")->add<AssetBundleKeeper>();
    keeper->node()->keepAcrossScenes();
    // The keeper holds the shelf alone, yet the books have to stay open too, as the shelf needs
    // them.
    keeper->setup("shelf");
    read("signs.hd", "exit_hd");
    // The loaded asset is held here by itself, so it must outlive the bundle that it came from.
    auto sign = bundles->getBundle("signs.hd", true)->load<FileAsset>("exit_hd");
    bundles->getBundle("shelf", true);
    bundles->unloadUnusedBundles();
    EXPECT_FALSE(bundles->isBundleLoaded("signs.hd"));
    EXPECT_TRUE(sign) << "the old scene still shows it";
    EXPECT_TRUE(bundles->isBundleLoaded("shelf") && bundles->isBundleLoaded("books"));
    // With the keeper gone at once, the next unloading may close the shelf and its books.
    destroyNow(keeper);
    bundles->unloadUnusedBundles();
    EXPECT_FALSE(bundles->isBundleLoaded("shelf") || bundles->isBundleLoaded("books"));
    EXPECT_TRUE(Assets::builtIn());
}

TEST_F(CommonAssetBundleManagerTest, aDamagedDownloadIsThrownAwayAndADamagedShippedBundleNamed) {
    bundles->setActiveVariant("md");
    auto file = download("signs.md");
    auto damage = [](const std::filesystem::path& file) {
        // Opening for reading and writing doesn't empty the file, so nine bytes at its start are
        // overwritten and its length stays the same.
        std::fstream(file, std::ios::in | std::ios::out | std::ios::binary) << "no bundle";
    };
    damage(file);
    std::string lost, log;
    bundles->bundleLost.add({[&](const std::string& name) { lost = name; }});
    // The listener is kept in a variable so that the same one can be removed at the end; it refers
    // to locals of this test.
    Action<std::string, std::string, Log::Level> listener = [&](const std::string& text, const std::string&,
                                                                Log::Level) { log += text; };
    Log::received.add(listener);
    EXPECT_FALSE(bundles->getBundle("signs.md", true));
    EXPECT_EQ(lost, "signs.md");
    EXPECT_FALSE(std::filesystem::exists(file));
    EXPECT_EQ(read("signs.md", "exit_md"), "EXIT in fine letters");

    damage(content.packed / "bundles/books");
    EXPECT_FALSE(bundles->getBundle("shelf", true));
    EXPECT_NE(log.find("Failed to open the bundle books"), std::string::npos);
    // A shipped file stays where it is even when damaged, whereas the fetched one above was
    // deleted.
    EXPECT_TRUE(std::filesystem::exists(content.packed / "bundles/books"));
    Log::received.remove(listener);
}

}
