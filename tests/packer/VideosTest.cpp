#include "engine/assets/Assets.h"
#include "engine/assets/FileAsset.h"
#include "engine/assets/Film.h"
#include "engine/assets/Picture.h"
#include "tests/packer/ContentFolder.h"

namespace packer {

class VideosTest : public testing::Test, public ContentFolder {};

TEST_F(VideosTest, areMadeOfThePicturesBesideThem) {
    write("project.yaml", "scenes: []\n");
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
        EXPECT_EQ(film.length(), 0.75);
        EXPECT_EQ(engine::Picture::fromFile(film.pictures[1])->width, 8);
    }
    write("resources/videos/intro.video.yaml", "video: intro\npictures:\n  - 5.png\n");
    expectErrors({"intro.video.yaml:3: there is no file 5.png beside it"});
}

}
