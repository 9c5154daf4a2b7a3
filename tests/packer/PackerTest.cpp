/*
 * Small content trees are written to disk, packed, and the result is read back through the engine
 * or compared with the text that pack() returns. That text lists the files packed this time, or
 * the mistakes found, and is empty when neither is there to tell. ContentFolder lends the tests
 * write, remove, pack, options and target. Door is the component the content fills in, and
 * WordImporter feeds rows into a database. A test that loads assets packs first and then starts a
 * TestEngine on the packed folder, while several tests pack again over the same target to see what
 * a second run does.
 */
#include "engine/assets/Assets.h"
#include "engine/assets/BundleManifest.h"
#include "engine/assets/FileAsset.h"
#include "engine/assets/Project.h"
#include "engine/assets/Sprite.h"
#include "engine/base/Curve.h"
#include "engine/base/Files.h"
#include "engine/base/UiEvent.h"
#include "engine/libs/Database.h"
#include "engine/scene/Scenes.h"
#include "tests/packer/ContentFolder.h"

#include <gtest/gtest.h>

namespace packer {

using engine::Assets;
using engine::Bundle;
using engine::Describe;
using engine::Ref;
using engine::SceneNode;

// The values are separate bits, so a list of sides in content becomes one number: [Left, Right] is
// 1 | 2 = 3.
enum class Side { Left = 1, Right = 2 };
DESCRIBE_ENUM(Side, Left, Right);

// Has fields of many kinds (number, enum, text, curve, references to a component, a node and a
// sprite, an event), so that one component takes the packer through the reading of them.
class Door : public engine::Scriptlet {
public:
    float width = 1;
    int locks = 0;
    Side side = Side::Left;
    std::string label;
    engine::Curve swing;
    Ref<Door> next;
    Ref<SceneNode> key;
    Ref<engine::Sprite> picture;
    engine::UiEvent onOpen;
    void open() { isOpen = true; }
    // It is left out of the description below, so content has no name for it. A true value shows
    // that open() ran.
    bool isOpen = false;
    static void describe(Describe<Door>&);
};
// Content knows a field by the quoted name, and a name that is missing here is reported, as "Door
// has no field colour" is further down. The operation is "Open" in content though the method is
// open().
DESCRIBE(Door) {
    d.base<engine::Scriptlet>();
    d.field("width", &Door::width);
    d.field("locks", &Door::locks);
    d.field("side", &Door::side);
    d.field("label", &Door::label);
    d.field("swing", &Door::swing);
    d.field("next", &Door::next);
    d.field("key", &Door::key);
    d.field("picture", &Door::picture);
    d.field("onOpen", &Door::onOpen);
    d.call("Open", &Door::open);
}

// A line is a row: "3 word".
class WordImporter : public engine::Importer {
public:
    std::vector<std::string> endings() const override { return {".words"}; }
    // Good lines become rows and bad ones errors, so one bad line does not hide the others. The
    // text is trimmed before the split, or the newline at its end could count as one more, faulty
    // line.
    Result read(const std::string&, const std::string& text) override {
        Result result;
        int line = 0;
        for (auto& row : engine::Text::split(engine::Text::trim(text), "\n")) {
            // Counted before the check, so the first line is 1, as in the places that the packer
            // prints.
            ++line;
            auto cells = engine::Text::split(row, " ");
            // "3 drei" gives id 3 and text "drei" for the table words of the database story. A
            // first cell that does not start with a number makes std::stoi throw instead of adding
            // an error.
            if (cells.size() == 2)
                result.rows.push_back(
                    {"story", "words", Data::Map{{"id", std::stoi(cells[0])}, {"text", cells[1]}}});
            else
                result.errors.push_back({line, "wanted a number and a word"});
        }
        return result;
    }
    // Gets the files together, which read() never does, so the comparisons between files belong
    // here. The first loop may throw before the second has reported anything.
    void join(std::vector<File>& files, const Content& content) override {
        std::set<std::string> known;
        for (File& file : files)
            if (file.text.find("nine") != file.text.npos) throw engine::Error("can't count so far");
        // The rows are read anew from the text. The temporary Result lives as long as the inner
        // loop, because the range is bound to a member of it.
        for (File& file : files)
            for (auto& row : read(file.path, file.text).rows) {
                const std::string& word = row.cells["text"].text();
                if (!known.insert(word).second) file.result.errors.push_back({0, "another file has " + word});
                if (content.find(word, "SceneNode")["node"])
                    file.result.errors.push_back({0, word + " is a thing"});
            }
    }
    static void describe(Describe<WordImporter>&);
};
DESCRIBE(WordImporter) { d.base<engine::Importer>(); }

namespace {

// Red all over, with half-transparent blue on the upper half, so a test can tell top from bottom.
// The drawing is 10 wide and 20 high, so swapped sides would show as well.
constexpr const char* square = R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 10 20">
    <rect width="10" height="20" fill="#ff0000"/><rect width="10" height="10" fill="#0000ff" opacity=".5"/></svg>)";

// GoogleTest makes a new object for each test, so each starts with a ContentFolder of its own.
class PackerTest : public testing::Test, public ContentFolder {};

}

TEST_F(PackerTest, laysTemplatesOut) {
    write("project.yaml", "layers: {default: 0, hall: 3}\nscenes: [Hall]\n");
    // The label 007 must arrive as text and not as the number 7. The key's path begins with a
    // slash and is followed from the root of the template.
    write("resources/Door.blueprint.yaml", R"(
node: Door
parts:
  - Door: {width: 2, label: 007, side: [Left, Right], key: /Handle/Key, swing: OutQuad}
children:
  - node: Handle
    children: [{node: Key, position: [1, 2]}]
)");
    // The first ".." leads from the component to its own node and the second to the parent, so
    // ../../Back goes from Front's Door over Front and Hall to Back. A plain "Door" names the
    // blueprint instead. Handle is already in the template and gets changed, while Bell is new.
    write("bundles/halls/Assets/Hall.scene.yaml", R"(
scene: Hall
nodes:
  - node: Hall
    layer: hall
    children:
      - use: Door
        name: Front
        parts: [{Door: {width: 3, next: ../../Back, onOpen: [../../Back, Open]}}]
        children:
          - {node: Handle, active: false}
          - node: Bell
      - use: Door
        name: Back
        parts: [{Door: {next: Door}}]
)");
    // The first run packs everything, and the paths come sorted, with no newline after the last.
    EXPECT_EQ(pack(), "bundles/halls/Assets/Hall.scene.yaml\nproject.yaml\nresources/Door.blueprint.yaml");

    engine::TestEngine engine(options());
    EXPECT_EQ(Assets::load<engine::Project>("project")->scenes, std::vector<std::string>{"Hall"});
    // The scene lies in this bundle and not in resources, so the bundle is opened before the scene
    // is loaded.
    Bundle::open(target + "/bundles/halls");
    engine::Scenes::load("Hall");
    engine.frames(2);
    auto front = engine::Scenes::findByName("Front"), back = engine::Scenes::findByName("Back");
    ASSERT_TRUE(front && back);
    auto door = front->get<Door>();
    EXPECT_EQ(front->layer, 3);
    // The use of the template wins over its 2. The label, which the use does not mention, keeps
    // the template's value.
    EXPECT_EQ(door->width, 3);
    EXPECT_EQ(door->label, "007");
    EXPECT_EQ(int(door->side), 3);
    // OutQuad is 1 - (1 - t)², so 0.3 gives 1 - 0.49 = 0.51.
    EXPECT_NEAR(door->swing(0.3f), 0.51f, 1e-4);
    EXPECT_EQ(door->key, front->at("Handle/Key"));
    EXPECT_EQ(door->key->localPosition(), engine::Vec3(1, 2, 0));
    EXPECT_FALSE(front->child("Handle")->isActive());
    EXPECT_TRUE(front->child("Bell"));
    EXPECT_EQ(door->next, back->get<Door>());
    // The reference by name leads to the template itself and not to one of the two doors in the
    // scene.
    EXPECT_TRUE(back->get<Door>()->next->node()->isBlueprint());
    door->onOpen.raise();
    EXPECT_TRUE(back->get<Door>()->isOpen);
}

// Gate takes a node from keys, and Key takes its picture from doors, so as portions the two
// folders point at each other.
TEST_F(PackerTest, aPortionIsABundleWithTheSamePaths) {
    write("resources/Hall.blueprint.yaml", "node: Hall\nchildren: [{use: doors/Gate}]\n");
    write("resources/doors/Gate.blueprint.yaml",
          "node: Gate\nparts: [{Door: {picture: doors/square}}]\nchildren: [{use: keys/Key}]\n");
    write("resources/keys/Key.blueprint.yaml", "node: Key\nparts: [{Door: {picture: doors/square}}]\n");
    write("resources/doors/square.svg", square);
    // The target is kept between the rounds, so the third one also shows that the bundle of the
    // second is taken away again.
    for (std::string portions : {"", "doors, keys", ""}) { // it may become one later, and be none again
        write("project.yaml", "scenes: []\nportions: [" + portions + "]\n");
        pack();
        EXPECT_EQ(std::filesystem::exists(target + "/bundles/doors"), !portions.empty());
        engine::TestEngine engine(options());
        auto gate = Assets::load<SceneNode>("doors/Gate");
        ASSERT_TRUE(gate) << portions;
        // Compares the references, so the gate must hold the very sprite that the path leads to,
        // not a second copy of it.
        EXPECT_EQ(gate->get<Door>()->picture, Assets::load<engine::Sprite>("doors/square"));
        EXPECT_TRUE(Assets::load<SceneNode>("Hall")->child("Gate"));
        auto load = Assets::loadAsync("doors/square");
        engine.frames(2);
        EXPECT_TRUE(load.result<engine::Sprite>());
    }
}

TEST_F(PackerTest, namesEveryMistakeWithItsPlace) {
    write("resources/a.blueprint.yaml", R"(node: A
parts:
  - Window
  - Door: {colour: red}
  - Door: {width: wide, locks: 5000000000}
  - Door: {side: Up}
  - Door: {next: ../Nobody}
  - Door: {next: ../B}
  - Door: {picture: missing}
  - Door: {onOpen: [.., Close]}
  - Camera: {mask: [default, nowhere]}
layer: nowhere
child: 1
children:
  - {node: B}
)");
    // These two use each other. The circle is reported once, at c.
    write("resources/b.blueprint.yaml", "use: c\n");
    write("resources/c.blueprint.yaml", "use: b\n");
    write("resources/d.asset.yaml", "asset: Door\n");
    write("resources/e.what", "");
    // The two names differ in case and ending alone, which does not keep them apart, since assets
    // are loaded without regard to the ending.
    write("resources/f.txt", "");
    write("resources/F.json", "");
    write("resources/g.svg", "<svg");
    write("resources/h.blueprint.yaml", "node: [\n");
    write("resources/i.sound.yaml", "sound: j\nnotes: [{seconds: 1, wave: Sine}]\n");
    // The entries for g.svg and h.blueprint.yaml stop after the place and leave the wording of the
    // message open.
    expectErrors({
        "a.blueprint.yaml:3: A: there is no component Window",
        "a.blueprint.yaml:4: A: Door has no field colour",
        "a.blueprint.yaml:5: A: wanted a number, got \"wide\"",
        "a.blueprint.yaml:5: A: wanted a whole number that fits, got \"5000000000\"",
        "a.blueprint.yaml:6: A: wanted one of Left, Right, got \"Up\"",
        "a.blueprint.yaml:7: A: ../Nobody leads nowhere: A has no Nobody",
        "a.blueprint.yaml:8: A: A/B has no Door",
        "a.blueprint.yaml:9: there is no Sprite missing",
        "a.blueprint.yaml:10: A: nothing on A has the operation Close",
        "a.blueprint.yaml:11: A: the project's layers have no nowhere",
        "a.blueprint.yaml:12: A: the project has no layer nowhere",
        "a.blueprint.yaml:13: A: a node has no child",
        "c.blueprint.yaml:1: b uses itself",
        "d.asset.yaml:1: there is no asset class Door",
        "e.what: an unknown kind of file",
        "f.txt: has the same name as resources/F.json",
        "g.svg: ",
        "h.blueprint.yaml:2: ",
        "i.sound.yaml:1: in a file of this name stands sound: i",
    });
}

TEST_F(PackerTest, makesOneTableOfAllTexts) {
    write("resources/shop/shop.texts.csv", "KEY,English,Russian\nbuy,Buy,Купить");
    write("bundles/fair/Assets/fair.texts.csv", "KEY,English,Russian\ntent,A tent,Шатёр\n");
    pack();
    engine::Pack packed(target + "/resources.pack");
    auto table = packed.find("Localization.csv");
    ASSERT_EQ(table.size(), 1u);
    auto text = packed.bytes(table[0]);
    // The header is taken once, and the bundle's file comes first by its path. An empty line
    // stands between the two, because the first file ends with a newline and another one joins
    // them.
    EXPECT_EQ(std::string(text.begin(), text.end()),
              "KEY,English,Russian\ntent,A tent,Шатёр\n\nbuy,Buy,Купить");
    write("resources/shop/shop.texts.csv", "KEY,English,Russian\nbuy,Buy,Купить\ntent,Tent,Палатка\n");
    EXPECT_EQ(
        pack(),
        "resources/shop/shop.texts.csv:3: the key tent stands in bundles/fair/Assets/fair.texts.csv:2, too");
}

TEST_F(PackerTest, packsOnlyWhatChanged) {
    write("resources/Door.blueprint.yaml", "node: Door\n");
    write("resources/Gate.blueprint.yaml", "use: Door\n");
    write("resources/Wall.blueprint.yaml", "node: Wall\nparts: [{Door: {picture: art/brick}}]\n");
    write("resources/art/brick.svg", square);
    pack();
    EXPECT_EQ(pack(), "");
    write("resources/Door.blueprint.yaml", "node: Portal\n");
    // Gate's own file is unchanged, but it is built from Door and has to be packed again with it.
    EXPECT_EQ(pack(), "resources/Door.blueprint.yaml\nresources/Gate.blueprint.yaml");
    write("bundles/more/x.txt", "x");
    EXPECT_EQ(pack(), "bundles/more/x.txt");
    {
        // The braces end this engine before the next pack() writes to the folder it reads from.
        engine::TestEngine engine(options());
        EXPECT_EQ(Assets::load<SceneNode>("Gate")->name, "Portal");
        EXPECT_TRUE(Assets::load<Door>("Wall")->picture);
    }
    remove("resources/art/brick.svg");
    // Wall was not touched, yet the loss of its picture must bring it back into the run, or the
    // missing sprite would go unnoticed.
    EXPECT_EQ(pack(), "resources/Wall.blueprint.yaml:2: there is no Sprite art/brick");
    EXPECT_TRUE(engine::Pack(target + "/resources.pack").find("art/brick").size()) << "the old one stays";
    write("resources/Wall.blueprint.yaml", "node: Wall\n");
    EXPECT_EQ(pack(), "resources/Wall.blueprint.yaml");
    EXPECT_FALSE(engine::Pack(target + "/resources.pack").find("art/brick").size());
    // Cuts the pack down to 100 bytes. The sources are unchanged, so the next run must notice the
    // damage in the target itself and make the pack anew.
    std::filesystem::resize_file(target + "/resources.pack", 100);
    EXPECT_NE(pack(), "");
    EXPECT_TRUE(engine::Pack(target + "/resources.pack").find("Wall").size());
}

// By which it knows that the player's copy is an old one.
TEST_F(PackerTest, theGameHasAnotherVersionForEachTextOfAShippedFile) {
    std::map<std::string, int64_t> versions;
    // The 5 comes twice with a 6 between, so a version that merely counts up would fail.
    for (auto* lives : {"5", "6", "5"}) {
        write("shipped/parameters.json", std::string("{\"maxLives\": ") + lives + "}");
        EXPECT_EQ(pack(), "");
        engine::Pack pack(target + "/resources.pack");
        int64_t version = pack.fields(pack.find("GameParametersVersion")[0])["Version"].whole();
        // emplace keeps an entry that is already there, so in the third round the new version is
        // compared with the one from the first.
        EXPECT_EQ(versions.emplace(lives, version).first->second, version);
    }
    EXPECT_NE(versions["5"], versions["6"]);
}

// The square is 10 by 20 units. Alone it measures 0.1 by 0.2, which is 100 pixels per unit. In ui,
// scale 2 makes it 20 by 40 pixels, and 200 pixels per unit lead to the same size.
TEST_F(PackerTest, drawsPicturesIntoSheets) {
    write("resources/alone.svg", square);
    write(
        "resources/ui/sprites.yaml",
        "atlas: ui\nscale: 2\npixelsPerUnit: 200\nsprites:\n  b: {border: [1, 2, 3, 4], pivot: [0.5, 0]}\n");
    write("resources/ui/a.svg", square);
    write("resources/ui/b.svg", square);
    pack();
    engine::TestEngine engine(options());
    auto alone = Assets::load<engine::Sprite>("alone.png");
    ASSERT_TRUE(alone);
    EXPECT_EQ(alone->size(), engine::Vec2(0.1f, 0.2f));
    EXPECT_EQ(Assets::load<engine::Texture>("alone"), alone->texture);
    auto a = Assets::load<engine::Sprite>("ui/a"), b = Assets::load<engine::Sprite>("ui/b");
    EXPECT_EQ(a->texture, b->texture);
    EXPECT_EQ(b->size(), engine::Vec2(0.1f, 0.2f));
    // The border is written in units of the drawing and grows with the scale: 1, 2, 3, 4 become 2,
    // 4, 6, 8.
    EXPECT_EQ(b->border, (std::array<float, 4>{2, 4, 6, 8}));
    EXPECT_EQ(b->pivot, engine::Vec2(0.5f, 0));
    // Asked for as a texture, a picture from a sheet comes cut out: 20 * 40 = 800 pixels and none
    // of its neighbour's.
    auto cut = Assets::load<engine::Texture>("ui/b");
    ASSERT_EQ(cut->pixels().size(), 800u);
    EXPECT_EQ(cut->pixels()[0], (engine::Pixel{255, 0, 0, 255})) << "the lower left";
    // Rows run from the bottom up, so the last pixel is the upper right one. Half-transparent blue
    // over red leaves 127 red and 128 blue.
    EXPECT_EQ(cut->pixels()[799], (engine::Pixel{127, 0, 128, 255}));
}

TEST_F(PackerTest, hangsDrawingsByTheirOrigin) {
    write("resources/things/sprites.yaml", "origin: true\nsprites: {b: {pivot: [0, 1]}}\n");
    for (auto name : {"a", "b"})
        write("resources/things/" + std::string(name) + ".svg",
              "<svg xmlns='http://www.w3.org/2000/svg' viewBox='-5 -15 10 20' width='10' height='20'/>");
    pack();
    engine::TestEngine engine(options());
    auto a = Assets::load<engine::Sprite>("things/a"), b = Assets::load<engine::Sprite>("things/b");
    // The origin lies 5 of 10 from the left, which is 0.5. It is 15 of 20 below the top, so 5 of
    // 20 above the bottom, which is 0.25.
    EXPECT_EQ(a->pivot, engine::Vec2(0.5f, 0.25f));
    // A pivot given for a single sprite goes before the origin.
    EXPECT_EQ(b->pivot, engine::Vec2(0, 1));
    EXPECT_NE(a->texture, b->texture) << "without an atlas";
}

// Squares of 10 divide the 25 by 20 drawing into three columns and two rows. The bar reaches from
// x 12 to 25 near the top, so it touches two of the six. Positions count from the bottom, hence y
// is 10, and the last column is just 5 wide. The sprite's size stays that of the whole drawing.
TEST_F(PackerTest, leavesOutEmptySquares) {
    write("resources/ground/sprites.yaml", "squares: 10\n");
    write("resources/ground/a.svg",
          "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 25 20' width='25' height='20'>"
          "<rect x='12' y='2' width='13' height='2' fill='#ff0000'/></svg>");
    pack();
    engine::TestEngine engine(options());
    auto a = Assets::load<engine::Sprite>("ground/a");
    EXPECT_EQ(a->size(), engine::Vec2(0.25f, 0.2f));
    ASSERT_EQ(a->pieces.size(), 2u);
    EXPECT_EQ(a->pieces[0].at, engine::Vec2(10, 10));
    EXPECT_EQ(a->pieces[1].at, engine::Vec2(20, 10));
    EXPECT_EQ(a->pieces[1].rect.size(), engine::Vec2(5, 10));
}

TEST_F(PackerTest, makesDatabases) {
    // The header may give a type after a colon. An empty cell becomes null, shown as "-" below,
    // and @two.txt stands for the text of that file.
    write("databases/story/words.csv", "id:int,text\n1,\n2,@two.txt\n");
    write("databases/story/two.txt", "zwei");
    write("resources/a.words", "3 drei\n");
    write("resources/b.words", "4 vier\n");
    write("shipped/offers.json", "{}");
    // Opens the database anew at each call, so it sees what the latest pack() left there.
    auto words = [&] {
        std::string all;
        auto database = engine::Database::open(target + "/shipped/story.sqlite");
        for (auto& row : database.query("select * from words order by id"))
            all += row["text"].isNothing() ? "- " : row["text"].as<std::string>() + " ";
        return all;
    };
    pack();
    EXPECT_EQ(words(), "- zwei drei vier ");
    EXPECT_TRUE(std::filesystem::exists(target + "/shipped/offers.json"));
    write("resources/b.words", "4 four\n");
    // One changed row has the whole database made again, so a.words is listed too, though it is as
    // before.
    EXPECT_EQ(pack(), "databases/story/\nresources/a.words\nresources/b.words");
    EXPECT_EQ(words(), "- zwei drei four ");
    write("resources/b.words", "4 four\nfive\n");
    write("databases/story/words.csv", "id:int,text\none,1\n");
    EXPECT_EQ(pack(), "databases/story/words.csv:2: id: wanted a whole number, got \"one\"\n"
                      "resources/b.words:2: wanted a number and a word");
    // After mistakes the database of the last good run is still in place.
    EXPECT_EQ(words(), "- zwei drei four ");
}

TEST_F(PackerTest, drawsFacesForTheGamesServer) {
    const std::string face =
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="128" height="128" viewBox="-64 -64 128 128">
        <circle r="64" fill="#ff0000"/></svg>)";
    write("friends/ann.svg", face);
    write("friends/bob.svg", face);
    write("resources/faces/otter.svg",
          R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="-72 -84 144 144"/>)");
    pack();
    remove("friends/bob.svg");
    // A removed face is not listed as packed, but its picture must vanish from the target, as is
    // checked below.
    EXPECT_EQ(pack(), "");
    auto png = engine::Files::read(target + "/friends/ann.png").value_or("");
    auto picture = engine::Picture::fromFile({reinterpret_cast<const uint8_t*>(png.data()), png.size()});
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->width, 128);
    // Row 64, column 64 of a picture 128 wide: the middle, which the circle covers.
    EXPECT_EQ(picture->pixels()[64 * 128 + 64], (engine::Pixel{255, 0, 0, 255}));
    EXPECT_FALSE(std::filesystem::exists(target + "/friends/bob.png"));
    EXPECT_TRUE(std::filesystem::exists(target + "/friends/avatar_otter.png"));
    write("friends/ann.svg", square);
    EXPECT_EQ(pack(), "friends/ann.svg: a face is 128 units wide and high");
}

TEST_F(PackerTest, showsImportersAllTheirFilesBesideTheOtherContent) {
    write("databases/story/words.csv", "id:int,text\n");
    write("resources/Door.blueprint.yaml", "node: Door\n");
    write("resources/a.words", "3 drei\n");
    write("resources/b.words", "4 vier\n");
    pack();
    write("resources/b.words", "4 drei\n5 Door\n"); // the door is known from before
    // a.words did not change, yet join() must see it to find the second drei. The messages are
    // sorted, so Door stands before another, although drei is met first.
    EXPECT_EQ(pack(), "resources/b.words: Door is a thing\nresources/b.words: another file has drei");
}

TEST_F(PackerTest, namesTheFileAtWhichAnImporterFails) {
    write("databases/story/words.csv", "id:int,text\n");
    write("resources/a.words", "3 drei\n");
    write("resources/b.words", "9 nine\n");
    // join() throws here instead of filling in a result, and the message still has to carry the
    // path of the file with "nine".
    EXPECT_EQ(pack(), "resources/b.words: can't count so far");
}

TEST_F(PackerTest, ordersBundlesByWhatTheyNeed) {
    write("bundles/art/brick.svg", square);
    write("bundles/walls/Wall.blueprint.yaml", "node: Wall\nparts: [{Door: {picture: art:brick}}]\n");
    write("bundles/halls/Hall.blueprint.yaml", "node: Hall\nparts: [{Door: {next: walls:Wall}}]\n");
    pack();
    engine::TestEngine engine(options());
    auto manifest =
        Bundle::open(target + "/bundles/manifest")->load<engine::BundleManifest>("BundleManifest");
    EXPECT_EQ(manifest->names(), (std::vector<std::string>{"art", "halls", "walls"}));
    // Hall names walls alone. The art comes in because Wall needs it, so dependencies are followed
    // to their end.
    EXPECT_EQ(manifest->dependencies("halls"), (std::vector<std::string>{"art", "walls"}));
    EXPECT_EQ(manifest->size("art"), int64_t(std::filesystem::file_size(target + "/bundles/art")));
    EXPECT_EQ(manifest->hash("walls").size(), 32u);

    // This closes a circle from art to halls to walls and back to art, for which no order exists,
    // so pack() has to report it.
    write("bundles/art/Back.blueprint.yaml", "node: Back\nparts: [{Door: {next: halls:Hall}}]\n");
    EXPECT_NE(pack().find("needs"), std::string::npos);
}

}
