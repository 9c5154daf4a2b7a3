/*
 * Packs videos described in YAML from PNG pictures that lie beside them, then reads the result
 * back as a Film. One test loads a film from resources through the engine's assets, the other
 * reads it as a plain file from the shipped folder of the target. Both also name a picture that
 * isn't there and expect the error to give its line.
 */
#include "engine/assets/Assets.h"
#include "engine/assets/FileAsset.h"
#include "engine/assets/Film.h"
#include "engine/assets/Picture.h"
#include "engine/base/Files.h"
#include "tests/packer/ContentFolder.h"

namespace packer {

class VideosTest : public testing::Test, public ContentFolder {};

TEST_F(VideosTest, areMadeOfThePicturesBesideThem) {
    write("project.yaml", "scenes: []\n");
    // The two widths tell the pictures apart later: the film's second picture must be the one 8
    // wide.
    for (int width : {4, 8}) {
        Bytes png = engine::Picture(width, 2).toPng();
        write("resources/videos/" + std::to_string(width) + ".png",
              {reinterpret_cast<const char*>(png.data()), png.size()});
    }
    write("resources/videos/intro.video.yaml",
          "video: intro\nframesPerSecond: 4\npictures: [4.png, 8.png, 4.png]\n");
    EXPECT_NE(pack().find("intro.video.yaml"), std::string::npos);
    {
        engine::TestEngine engine(options());
        auto film = engine::Film::read(engine::Assets::load<engine::FileAsset>("videos/intro")->bytes());
        // Three pictures at 4 a second last 0.75 seconds. A picture named twice counts twice.
        EXPECT_EQ(film.length(), 0.75);
        EXPECT_EQ(engine::Picture::fromFile(film.pictures[1])->width, 8);
    }
    write("resources/videos/intro.video.yaml", "video: intro\npictures:\n  - 5.png\n");
    expectErrors({"intro.video.yaml:3: there is no file 5.png beside it"});
}

TEST_F(VideosTest, whatShipsByItselfIsAFileThatPlays) {
    write("project.yaml", "scenes: []\n");
    Bytes png = engine::Picture(4, 2).toPng();
    write("shipped/1.png", {reinterpret_cast<const char*>(png.data()), png.size()});
    write("shipped/notes.json", "{}");
    write("shipped/intro.video.yaml", "video: intro\npictures: [2.png]\n");
    expectErrors({"intro.video.yaml:2: there is no file 2.png beside it"});
    write("shipped/intro.video.yaml", "video: intro\nframesPerSecond: 2\npictures: [1.png, 1.png]\n");
    for (int run = 0; run < 2; ++run) {
        // The second run finds nothing changed and names nothing, but what the first one shipped
        // must still be there.
        EXPECT_EQ(pack(), run ? "" : "project.yaml");
        std::set<std::string> shipped;
        for (auto& entry : std::filesystem::directory_iterator(target + "/shipped"))
            shipped.insert(entry.path().filename());
        // The picture isn't shipped by itself, as the film holds it; the JSON file comes through
        // under its own name.
        EXPECT_EQ(shipped, (std::set<std::string>{"intro.video", "notes.json"}));
        auto text = engine::Files::read(target + "/shipped/intro.video");
        EXPECT_EQ(engine::Film::read(Bytes(text->begin(), text->end())).length(), 1);
    }
}

}
